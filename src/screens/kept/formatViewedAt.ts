import { DAY_MS, timeOfDay, timeSince } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/** "12分钟前", and from a week on "3-7 09:05"; a text that is no time stays as it came. */
export function formatViewedAt(text: string, now = Date.now()): string {
  const time = parseToDate(text);
  if (!time) return text;
  const age = now - time.getTime();
  return age < 7 * DAY_MS ? timeSince(age) : `${time.getMonth() + 1}-${time.getDate()} ${timeOfDay(time)}`;
}
