import { instantIn } from './orderRow';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** "刚刚", "5分钟前", "2小时前", and from a day on "3/7 09:05"; empty for what is no time. */
export function formatHelpTime(createdAt: unknown, now = Date.now()): string {
  const instant = instantIn(createdAt);
  if (instant === undefined) return '';
  const passed = now - instant;
  if (passed < MINUTE) return '刚刚';
  if (passed < HOUR) return `${Math.floor(passed / MINUTE)}分钟前`;
  if (passed < DAY) return `${Math.floor(passed / HOUR)}小时前`;
  const date = new Date(instant);
  const [hours, minutes] = [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0'));
  return `${date.getMonth() + 1}/${date.getDate()} ${hours}:${minutes}`;
}
