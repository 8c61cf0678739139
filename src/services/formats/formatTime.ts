import { DAY_MS, formatMonthAndDay, formatTimeAgo, formatTimeOfDay, HOUR_MS } from './clock';

/** Timestamps below this number are in seconds, all others in milliseconds. */
const MIN_MILLISECONDS = 10_000_000_000;

/**
 * Returns when a chat message was sent, such as "5分钟前" (5 minutes ago), "09:05" or "昨天 09:05" (yesterday). Accepts
 * seconds or milliseconds.
 */
export function formatTime(timestamp: number): string {
  const instant = timestamp < MIN_MILLISECONDS ? timestamp * 1000 : timestamp;
  const elapsed = Date.now() - instant;
  if (elapsed >= 0 && elapsed < HOUR_MS) return formatTimeAgo(elapsed);
  if (elapsed >= 2 * DAY_MS && elapsed < 7 * DAY_MS) return formatTimeAgo(elapsed);

  const date = new Date(instant);
  if (elapsed >= 7 * DAY_MS) return formatMonthAndDay(date);
  return elapsed >= DAY_MS ? `昨天 ${formatTimeOfDay(date)}` : formatTimeOfDay(date);
}

/** Returns a time such as "09:05", or with the date if it isn't today, such as "03/05 09:05". Expects seconds. */
export function formatTimeWithDateUnlessToday(timestamp: number): string {
  const date = new Date(timestamp * 1000);
  const isToday = date.toDateString() === new Date().toDateString();
  return isToday ? formatTimeOfDay(date) : `${formatMonthAndDay(date)} ${formatTimeOfDay(date)}`;
}
