import { DAY_MS, HOUR_MS, monthAndDay, timeOfDay, timeSince } from './clock';

/** Numbers below this are seconds. */
const FIRST_MILLISECONDS = 10_000_000_000;

/** How long ago something was said. Takes seconds or milliseconds. */
export function formatTime(timestamp: number): string {
  const instant = timestamp < FIRST_MILLISECONDS ? timestamp * 1000 : timestamp;
  const elapsed = Date.now() - instant;
  if (elapsed >= 0 && elapsed < HOUR_MS) return timeSince(elapsed);
  if (elapsed >= 2 * DAY_MS && elapsed < 7 * DAY_MS) return timeSince(elapsed);

  const date = new Date(instant);
  if (elapsed >= 7 * DAY_MS) return monthAndDay(date);
  return elapsed >= DAY_MS ? `昨天 ${timeOfDay(date)}` : timeOfDay(date);
}

/** When something was said, in seconds, by the clock: with its day when that is over. */
export function formatClock(timestamp: number): string {
  const date = new Date(timestamp * 1000);
  const isToday = date.toDateString() === new Date().toDateString();
  return isToday ? timeOfDay(date) : `${monthAndDay(date)} ${timeOfDay(date)}`;
}
