/*
 * Turns a timestamp into a short label by comparing calendar days, not elapsed hours.
 */
import { readText } from '../../api/core/fields';
import { addDays, toDay } from '../../services/formats/calendar';
import { formatTimeOfDay } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/**
 * The position is the number of days ago, so the order matters.
 */
const RECENT = ['今天', '昨天', '前天'];

/** Formats a time as "今天 09:05" (today), "5月1日 09:05", or "2024年5月1日 09:05" for another year. */
export function formatLedgerTime(value: unknown, now = new Date()): string {
  const date = parseToDate(value);
  if (!date) return readText(value);
  // At 00:05 on 1 March, 23:59 on 28 February is "昨天", although only six minutes have passed.
  const recent = RECENT.find((_word, ago) => addDays(toDay(now), -ago) === toDay(date));
  const year = date.getFullYear() === now.getFullYear() ? '' : `${date.getFullYear()}年`;
  return `${recent ?? `${year}${date.getMonth() + 1}月${date.getDate()}日`} ${formatTimeOfDay(date)}`;
}
