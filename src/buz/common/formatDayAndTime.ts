import { timeOfDay } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/** "3/5 09:07" */
export function formatDayAndTime(time: string): string {
  const date = parseToDate(time);
  return date ? `${date.getMonth() + 1}/${date.getDate()} ${timeOfDay(date)}` : time;
}
