import { DAY_MS, timeOfDay, timeSince } from '../formats/clock';
import { instantIn } from './orderRow';

/** "刚刚", "5分钟前", "2小时前", and from a day on "3/7 09:05"; empty for what is no time. */
export function formatHelpTime(createdAt: unknown, now = Date.now()): string {
  const instant = instantIn(createdAt);
  if (instant === undefined) return '';
  if (now - instant < DAY_MS) return timeSince(now - instant);
  const date = new Date(instant);
  return `${date.getMonth() + 1}/${date.getDate()} ${timeOfDay(date)}`;
}
