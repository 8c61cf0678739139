const MINUTE_MS = 60_000;
export const HOUR_MS = 60 * MINUTE_MS;
export const DAY_MS = 24 * HOUR_MS;

export const twoDigits = (value: number | string) => String(value).padStart(2, '0');

/** Returns a time such as "09:05". */
export const formatTimeOfDay = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

/** Returns month and day, such as "03/05". */
export const formatMonthAndDay = (date: Date) => `${twoDigits(date.getMonth() + 1)}/${twoDigits(date.getDate())}`;

/**
 * Returns "5分钟前", "2小时前" or "3天前" (minutes, hours or days ago). Returns "刚刚" (just now) for less than a minute, and for
 * a time in the future.
 */
export function formatTimeAgo(elapsedMs: number): string {
  if (elapsedMs >= DAY_MS) return `${Math.floor(elapsedMs / DAY_MS)}天前`;
  if (elapsedMs >= HOUR_MS) return `${Math.floor(elapsedMs / HOUR_MS)}小时前`;
  return elapsedMs >= MINUTE_MS ? `${Math.floor(elapsedMs / MINUTE_MS)}分钟前` : '刚刚';
}
