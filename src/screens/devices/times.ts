import { formatMonthAndDay, formatTimeAgo, formatTimeOfDay } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/**
 * Returns how long ago a time was, such as "3天前" (3 days ago). For invalid and future times, returns "刚刚" (just now).
 */
export const formatTime = (text: unknown, now = Date.now()): string =>
  formatTimeAgo(now - (parseToDate(text)?.getTime() ?? now));

/** Formats a time as "09:05" (today), "昨天 23:10" (yesterday) or "03/05 14:30". Returns an invalid time unchanged. */
export function formatRecordTime(text: string, now = new Date()): string {
  const date = parseToDate(text);
  if (!date) return text;
  const daysBefore = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - days).toDateString();
  if (date.toDateString() === daysBefore(0)) return formatTimeOfDay(date);
  if (date.toDateString() === daysBefore(1)) return `昨天 ${formatTimeOfDay(date)}`;
  return `${formatMonthAndDay(date)} ${formatTimeOfDay(date)}`;
}
