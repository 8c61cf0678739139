const MINUTE = 60_000;
export const HOUR_MS = 60 * MINUTE;
export const DAY_MS = 24 * HOUR_MS;

export const twoDigits = (value: number | string) => String(value).padStart(2, '0');

/** "09:05" */
export const timeOfDay = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

/** "03/05" */
export const monthAndDay = (date: Date) => `${twoDigits(date.getMonth() + 1)}/${twoDigits(date.getDate())}`;

/** "5分钟前", "2小时前", "3天前"; less than a minute ago, and what lies ahead, is "刚刚". */
export function timeSince(elapsedMs: number): string {
  if (elapsedMs >= DAY_MS) return `${Math.floor(elapsedMs / DAY_MS)}天前`;
  if (elapsedMs >= HOUR_MS) return `${Math.floor(elapsedMs / HOUR_MS)}小时前`;
  return elapsedMs >= MINUTE ? `${Math.floor(elapsedMs / MINUTE)}分钟前` : '刚刚';
}
