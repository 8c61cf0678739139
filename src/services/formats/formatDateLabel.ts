import { daysSince } from './calendar';
import { monthAndDay, timeOfDay } from './clock';

const WEEKDAYS = '日一二三四五六';

/** The time over a notice. Takes seconds; whoever shows it asks anew as days go by. */
export function formatDateLabel(seconds: number): string {
  if (!seconds) return '';
  const date = new Date(seconds * 1000);
  return `${dayName(date, daysSince(date))} ${timeOfDay(date)}`;
}

function dayName(date: Date, days: number): string {
  if (days === 0) return '今天';
  if (days === 1) return '昨天';
  return days < 7 ? `星期${WEEKDAYS[date.getDay()]}` : monthAndDay(date);
}
