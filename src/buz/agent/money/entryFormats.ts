/*
 * Turns the raw fields of a ledger entry into what the screens show: category label and icon,
 * direction, shop name and time. The functions keep no state, and each has a fallback for values
 * it doesn't recognize.
 */
import type { AgentLedgerEntry } from '../../../api/account/agent';
import { readText } from '../../../api/core/fields';
import type { IconName } from '../../../components/icons/iconShapes';
import type { Color } from '../../../components/tokens';
import { daysSince, toDay } from '../../../services/formats/calendar';
import { formatTimeOfDay, twoDigits } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

interface Category {
  label: string;
  icon: { name: IconName; color: Color; background: Color };
}

const COMMISSION: Category = { label: '佣金', icon: { name: 'commission', color: 'taskBlue', background: 'infoSoft' } };
/**
 * Bonuses share the commission object, so they get its label and icon too.
 */
const CATEGORIES: Record<string, Category> = {
  commission: COMMISSION,
  bonus: COMMISSION,
  withdraw: { label: '提现', icon: { name: 'bankCard', color: 'taskAmber', background: 'warningSoft' } },
};
const OTHER: Category = { label: '其他', icon: { name: 'xqianbao', color: 'taskGrey', background: 'sunken' } };

/**
 * `Object.hasOwn` ignores inherited names. A plain lookup of 'constructor' would find a function
 * instead of falling back to `OTHER`.
 */
export const getCategoryInfo = ({ category }: AgentLedgerEntry): Category =>
  Object.hasOwn(CATEGORIES, category) ? CATEGORIES[category]! : OTHER;

export const isIncome = ({ type }: AgentLedgerEntry): boolean => type === 'income';

/** Returns the shop's name. Some entries have it only in `relatedInfo`, such as "来自：慢时光咖啡" (from: a café). */
export const getShopName = ({ shopName, relatedInfo }: AgentLedgerEntry): string =>
  readText(shopName) || readText(relatedInfo).replace(/^来自：\s*/, '') || '店铺';

/**
 * Returns "今天 09:05:03" for today and later, "昨天 …" for yesterday, or "03-05 …" for earlier days. Days of other years
 * also have the year.
 */
export function formatRelativeLedgerTime(value: string | undefined, now = new Date()): string {
  const date = parseToDate(value);
  // Text that is no date, such as "刚刚", is shown unchanged, and a missing value becomes an empty
  // string.
  if (!date) return readText(value);
  const clock = `${formatTimeOfDay(date)}:${twoDigits(date.getSeconds())}`;
  // Counts calendar days, not spans of 24 hours: 23:59:59 is "昨天" at 08:00 the next morning.
  const days = daysSince(date, now);
  if (days <= 0) return `今天 ${clock}`;
  if (days === 1) return `昨天 ${clock}`;
  const day = toDay(date);
  // `day` looks like "2026-03-05", so `slice(5)` drops the year and its hyphen and leaves "03-05".
  return `${date.getFullYear() === now.getFullYear() ? day.slice(5) : day} ${clock}`;
}
