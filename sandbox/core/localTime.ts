/** "2026-03-01 12:30:05": how the platform writes a moment, without a time zone. */
export function localTime(moment: Date): string {
  const two = (number: number) => String(number).padStart(2, '0');
  return `${localDay(moment)} ${[moment.getHours(), moment.getMinutes(), moment.getSeconds()].map(two).join(':')}`;
}

/** "2026-03-01" */
export const localDay = (moment: Date) =>
  [moment.getFullYear(), moment.getMonth() + 1, moment.getDate()]
    .map((number) => String(number).padStart(2, '0'))
    .join('-');

/** A moment of an earlier day, such as `daysAgo(2, '12:36:04')`. */
export function daysAgo(days: number, time = '12:00:00'): Date {
  const [hours = 0, minutes, seconds] = time.split(':').map(Number);
  const moment = new Date();
  moment.setDate(moment.getDate() - days);
  moment.setHours(hours, minutes, seconds ?? 0, 0);
  return moment;
}

/** By the day's first and last date, both included; either may be missing. */
export function isWithin(moment: Date, from?: string, to?: string): boolean {
  if (!from && !to) return true;
  const day = localDay(moment);
  return (!from || day >= from) && (!to || day <= to);
}
