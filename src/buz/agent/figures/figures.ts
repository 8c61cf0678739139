import { readNumber, readText } from '../../../api/core/fields';
import type { Bar } from '../../../components/figures/BarChart';
import { addDays, startOfMonth, toDay, type Day } from '../../../services/formats/calendar';
import { parseToDate } from '../../../services/formats/displayDate';
import { addUp } from '../../../services/formats/money';
import type { ChartPeriod } from '../../common/PeriodChart';

/** Something that has happened at a time, and how much it counts. */
export interface Event {
  time: string | undefined;
  value: unknown;
}

const BARS = { day: 24, month: 30, year: 12 } satisfies Record<ChartPeriod, number>;

const labelOf = (period: ChartPeriod, index: number) =>
  period === 'day' ? `${index}:00` : `${index + 1}${period === 'month' ? '日' : '月'}`;

/** Which bar a moment belongs to, whatever its date: the 31st has none. */
function getBucketIndex(date: Date, period: ChartPeriod): number {
  if (period === 'day') return date.getHours();
  return period === 'month' ? date.getDate() - 1 : date.getMonth();
}

/** All that has happened, by the hour, the day of the month or the month in which it did. */
export function barsOf(events: Event[], period: ChartPeriod): Bar[] {
  const held: (number | null)[][] = Array.from({ length: BARS[period] }, () => []);
  for (const { time, value } of events) {
    const date = parseToDate(time);
    if (date) held[getBucketIndex(date, period)]?.push(sizeOf(value));
  }
  return held.map((values, index) => ({ label: labelOf(period, index), value: addUp(values) }));
}

const sizeOf = (value: unknown) => Math.abs(readNumber(value) ?? 0);

/** The first days of the present period and of the one before. */
export function startsOf(period: ChartPeriod, now = new Date()): { present: Day; former: Day } {
  const today = toDay(now);
  if (period === 'day') return { present: today, former: addDays(today, -1) };
  if (period === 'month') return { present: startOfMonth(today), former: startOfMonth(today, -1) };
  const year = now.getFullYear();
  return { present: `${year}-01-01`, former: `${year - 1}-01-01` };
}

/** What there was in the present period so far, and in the whole one before. */
export function totalsOf(events: Event[], period: ChartPeriod, now = new Date()) {
  const { present, former } = startsOf(period, now);
  const since = (first: Day, until?: Day) =>
    addUp(
      events
        .filter(({ time }) => {
          const date = parseToDate(time);
          const day = date && toDay(date);
          return day && day >= first && (!until || day < until);
        })
        .map(({ value }) => sizeOf(value)),
    );
  return { present: since(present), former: since(former, present) };
}

/** "↑ 25%" */
export function changeText({ present, former }: { present: number; former: number }): string {
  if (former === 0) return present > 0 ? '↑ 100%' : '↑ 0%';
  const percent = ((present - former) / former) * 100;
  return `${percent < 0 ? '↓' : '↑'} ${Math.round(Math.abs(percent) * 10) / 10}%`;
}

/** Whether rows that come newest first already reach back past this day. */
export function reachesBefore(day: Day, rows: { time?: string }[]): boolean {
  const oldest = rows.findLast(({ time }) => parseToDate(time));
  const date = oldest && parseToDate(readText(oldest.time));
  return date !== undefined && toDay(date) < day;
}
