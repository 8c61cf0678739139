import { daysSince } from '../../../services/formats/calendar';
import { timeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

/** "今天 09:05", "昨天 23:00", "3天前", and from a week on the day itself. */
export function reviewTime(written: string, now = new Date()): string {
  const date = parseToDate(written);
  const days = date && daysSince(date, now);
  if (days === 0) return `今天 ${timeOfDay(date!)}`;
  if (days === 1) return `昨天 ${timeOfDay(date!)}`;
  return days && days > 1 && days < 7 ? `${days}天前` : written.split(' ')[0]!;
}
