import { DAY_MS, monthAndDay, timeOfDay } from './clock';

const WEEKDAYS = '日一二三四五六';

/** The time over a notice. Takes seconds; whoever shows it asks anew as days go by. */
export function formatDateLabel(seconds: number): string {
  if (!seconds) return '';
  const date = new Date(seconds * 1000);
  // Rounded: a day of the change to summer time has 23 hours.
  const days = Math.round((midnightOf(new Date()) - midnightOf(date)) / DAY_MS);
  return `${dayName(date, days)} ${timeOfDay(date)}`;
}

function dayName(date: Date, days: number): string {
  if (days === 0) return '今天';
  if (days === 1) return '昨天';
  return days < 7 ? `星期${WEEKDAYS[date.getDay()]}` : monthAndDay(date);
}

const midnightOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();
