import { daysSince } from './calendar';
import { formatMonthAndDay, formatTimeOfDay } from './clock';

const WEEKDAYS = '日一二三四五六';

/**
 * Returns the time of a notification, such as "昨天 09:05" (yesterday). Expects seconds. Render the text again after
 * midnight, because "yesterday" changes.
 */
export function formatDateLabel(seconds: number): string {
  if (!seconds) return '';
  const date = new Date(seconds * 1000);
  return `${getDayName(date, daysSince(date))} ${formatTimeOfDay(date)}`;
}

function getDayName(date: Date, days: number): string {
  if (days === 0) return '今天';
  if (days === 1) return '昨天';
  return days < 7 ? `星期${WEEKDAYS[date.getDay()]}` : formatMonthAndDay(date);
}
