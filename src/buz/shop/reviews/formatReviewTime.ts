import { daysSince } from '../../../services/formats/calendar';
import { formatTimeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

/** Returns "今天 09:05" (today), "昨天 23:00" (yesterday), "3天前" (3 days ago), or the date from seven days on. */
export function formatReviewTime(written: string, now = new Date()): string {
  const date = parseToDate(written);
  const days = date && daysSince(date, now);
  if (days === 0) return `今天 ${formatTimeOfDay(date!)}`;
  if (days === 1) return `昨天 ${formatTimeOfDay(date!)}`;
  return days && days > 1 && days < 7 ? `${days}天前` : written.split(' ')[0]!;
}
