/*
 * Holds the wording and icons for ledger entries: which category an entry belongs to, whether
 * money came in, which shop it concerns and when it happened. Unknown categories and unreadable
 * times get a fallback instead of an error.
 */
import type { AgentLedgerEntry } from '../../../api/account/agent';
import { readText } from '../../../api/core/fields';
import type { IconName } from '../../../components/icons/iconShapes';
import type { Color } from '../../../components/tokens';
import { daysSince, toDay } from '../../../services/formats/calendar';
import { timeOfDay, twoDigits } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

interface Category {
  label: string;
  icon: { name: IconName; color: Color; background: Color };
}

/**
 * A constant of its own because two keys of the table below point to it.
 */
const COMMISSION: Category = { label: '佣金', icon: { name: 'commission', color: 'taskBlue', background: 'infoSoft' } };
const CATEGORIES: Record<string, Category> = {
  commission: COMMISSION,
  bonus: COMMISSION,
  withdraw: { label: '提现', icon: { name: 'bankCard', color: 'taskAmber', background: 'warningSoft' } },
};
/**
 * Used for a category that the table doesn't list.
 */
const OTHER: Category = { label: '其他', icon: { name: 'xqianbao', color: 'taskGrey', background: 'sunken' } };

/** What sort of movement it is. */
export const getCategoryInfo = ({ category }: AgentLedgerEntry): Category =>
  Object.hasOwn(CATEGORIES, category) ? CATEGORIES[category]! : OTHER;

/**
 * Anything but exactly 'income' counts as outgoing, including a missing type.
 */
export const isIncome = ({ type }: AgentLedgerEntry): boolean => type === 'income';

/** The shop behind it, which some entries name only in "来自：慢时光咖啡". */
export const shopNameOf = ({ shopName, relatedInfo }: AgentLedgerEntry): string =>
  readText(shopName) || readText(relatedInfo).replace(/^来自：\s*/, '') || '店铺';

/** "今天 09:05:03", also for what lies ahead; "昨天 …", "03-05 …", and with its year what is older. */
export function formatRelativeLedgerTime(value: string | undefined, now = new Date()): string {
  const date = parseToDate(value);
  // Without a date there is nothing to compare with `now`, so the original text is returned.
  if (!date) return readText(value);
  const clock = `${timeOfDay(date)}:${twoDigits(date.getSeconds())}`;
  const days = daysSince(date, now);
  // Negative numbers are dates in the future. They need `<=`, or an entry two days ahead would
  // fall through to the date format.
  if (days <= 0) return `今天 ${clock}`;
  if (days === 1) return `昨天 ${clock}`;
  const day = toDay(date);
  // The year is compared, not the distance: on 1 January, an entry of 30 December keeps its year
  // although it is two days old.
  return `${date.getFullYear() === now.getFullYear() ? day.slice(5) : day} ${clock}`;
}
