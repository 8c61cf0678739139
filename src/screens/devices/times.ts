import { parseToDate } from '../../services/formats/displayDate';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** "3天前". What lies ahead, or is no time, was just now. */
export function formatTime(text: unknown, now = Date.now()): string {
  const passed = now - (parseToDate(text)?.getTime() ?? now);
  if (passed >= DAY) return `${Math.floor(passed / DAY)}天前`;
  if (passed >= HOUR) return `${Math.floor(passed / HOUR)}小时前`;
  return passed >= MINUTE ? `${Math.floor(passed / MINUTE)}分钟前` : '刚刚';
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "09:05" of today, "昨天 23:10", "03/05 14:30"; a text that is no time stays as it came. */
export function formatDateTime(text: string, now = new Date()): string {
  const date = parseToDate(text);
  if (!date) return text;
  const time = `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
  const daysBefore = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - days).toDateString();
  if (date.toDateString() === daysBefore(0)) return time;
  if (date.toDateString() === daysBefore(1)) return `昨天 ${time}`;
  return `${twoDigits(date.getMonth() + 1)}/${twoDigits(date.getDate())} ${time}`;
}
