import { DAY_MS, formatTimeAgo, formatTimeOfDay } from '../formats/clock';
import { readTimestamp } from './readOrderFields';

/**
 * Returns "刚刚" (just now), "5分钟前" (5 minutes ago) or "2小时前" (2 hours ago). After a day, returns the date, such as "3/7
 * 09:05". Returns an empty text for an invalid time.
 */
export function formatHelpTime(createdAt: unknown, now = Date.now()): string {
  const instant = readTimestamp(createdAt);
  if (instant === undefined) return '';
  if (now - instant < DAY_MS) return formatTimeAgo(now - instant);
  const date = new Date(instant);
  return `${date.getMonth() + 1}/${date.getDate()} ${formatTimeOfDay(date)}`;
}
