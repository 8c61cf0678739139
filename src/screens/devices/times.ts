import { monthAndDay, timeOfDay, timeSince } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/** "3天前". What lies ahead, or is no time, was just now. */
export const formatTime = (text: unknown, now = Date.now()): string =>
  timeSince(now - (parseToDate(text)?.getTime() ?? now));

/** "09:05" of today, "昨天 23:10", "03/05 14:30"; a text that is no time stays as it came. */
export function formatRecordTime(text: string, now = new Date()): string {
  const date = parseToDate(text);
  if (!date) return text;
  const daysBefore = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - days).toDateString();
  if (date.toDateString() === daysBefore(0)) return timeOfDay(date);
  if (date.toDateString() === daysBefore(1)) return `昨天 ${timeOfDay(date)}`;
  return `${monthAndDay(date)} ${timeOfDay(date)}`;
}
