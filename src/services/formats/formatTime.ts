const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Numbers below this are seconds. */
const FIRST_MILLISECONDS = 10_000_000_000;

/** How long ago something was said. Takes seconds or milliseconds. */
export function formatTime(timestamp: number): string {
  const instant = timestamp < FIRST_MILLISECONDS ? timestamp * 1000 : timestamp;
  const elapsed = Date.now() - instant;
  if (elapsed >= 0 && elapsed < MINUTE) return '刚刚';
  if (elapsed >= 0 && elapsed < HOUR) return `${Math.floor(elapsed / MINUTE)}分钟前`;
  if (elapsed >= 2 * DAY && elapsed < 7 * DAY) return `${Math.floor(elapsed / DAY)}天前`;

  const date = new Date(instant);
  if (elapsed >= 7 * DAY) return monthAndDay(date);
  return elapsed >= DAY ? `昨天 ${timeOfDay(date)}` : timeOfDay(date);
}

const twoDigits = (number: number) => String(number).padStart(2, '0');

export const timeOfDay = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
export const monthAndDay = (date: Date) => `${twoDigits(date.getMonth() + 1)}/${twoDigits(date.getDate())}`;
