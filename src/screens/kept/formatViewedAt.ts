import { parseToDate } from '../../services/formats/displayDate';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "12分钟前", and from a week on "3-7 09:05"; a text that is no time stays as it came. */
export function formatViewedAt(text: string, now = Date.now()): string {
  const time = parseToDate(text);
  if (!time) return text;
  const age = now - time.getTime();
  if (age < MINUTE) return '刚刚';
  if (age < HOUR) return `${Math.floor(age / MINUTE)}分钟前`;
  if (age < DAY) return `${Math.floor(age / HOUR)}小时前`;
  if (age < 7 * DAY) return `${Math.floor(age / DAY)}天前`;
  return `${time.getMonth() + 1}-${time.getDate()} ${twoDigits(time.getHours())}:${twoDigits(time.getMinutes())}`;
}
