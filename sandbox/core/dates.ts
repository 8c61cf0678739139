/** Formats a date as the server sends it, without a time zone: "2026-03-01 12:30:05". */
export function formatDateTime(moment: Date): string {
  const pad = (number: number) => String(number).padStart(2, '0');
  return `${formatDate(moment)} ${[moment.getHours(), moment.getMinutes(), moment.getSeconds()].map(pad).join(':')}`;
}

/** Formats a date as "2026-03-01". */
export const formatDate = (moment: Date) =>
  [moment.getFullYear(), moment.getMonth() + 1, moment.getDate()]
    .map((number) => String(number).padStart(2, '0'))
    .join('-');

/** Returns a time on an earlier day, such as `daysAgo(2, '12:36:04')`. Negative days are in the future. */
export function daysAgo(days: number, time = '12:00:00'): Date {
  const [hours = 0, minutes, seconds] = time.split(':').map(Number);
  const moment = new Date();
  moment.setDate(moment.getDate() - days);
  moment.setHours(hours, minutes, seconds ?? 0, 0);
  return moment;
}

/**
 * Whether a date lies between two days such as "2026-03-01", including these days. Without `from` or `to`, there is no
 * limit on that side.
 */
export function isInDateRange(moment: Date, from?: string, to?: string): boolean {
  if (!from && !to) return true;
  const day = formatDate(moment);
  return (!from || day >= from) && (!to || day <= to);
}
