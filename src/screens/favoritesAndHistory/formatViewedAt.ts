import { DAY_MS, formatTimeAgo, formatTimeOfDay } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/**
 * Returns how long ago a time was, such as "12分钟前" (12 minutes ago). After a week, returns the date, such as "3-7
 * 09:05". Returns an invalid time unchanged.
 */
export function formatViewedAt(text: string, now = Date.now()): string {
  const time = parseToDate(text);
  if (!time) return text;
  const age = now - time.getTime();
  return age < 7 * DAY_MS ? formatTimeAgo(age) : `${time.getMonth() + 1}-${time.getDate()} ${formatTimeOfDay(time)}`;
}
