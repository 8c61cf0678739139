import { formatTimeOfDay } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/** Formats a time as "3/5 09:07". Returns the text unchanged if it isn't a valid time. */
export function formatDayAndTime(time: string): string {
  const date = parseToDate(time);
  return date ? `${date.getMonth() + 1}/${date.getDate()} ${formatTimeOfDay(date)}` : time;
}
