import { readNumber, readText } from '../../../api/core/fields';
import type { Bar } from '../../../components/figures/BarChart';
import { addDays, startOfMonth, toDay, type Day } from '../../../services/formats/calendar';
import { parseToDate } from '../../../services/formats/displayDate';
import { sumYuan } from '../../../services/formats/money';
import type { ChartPeriod } from '../../common/PeriodChartCard';

/** An event in a chart. The value is an amount in yuan, or 1 for a new shop. */
export interface TimedValue {
  time: string | undefined;
  value: unknown;
}

const BAR_COUNTS = { day: 24, month: 30, year: 12 } satisfies Record<ChartPeriod, number>;

const getBarLabel = (period: ChartPeriod, index: number) =>
  period === 'day' ? `${index}:00` : `${index + 1}${period === 'month' ? '日' : '月'}`;

/** Returns which bar a date belongs to. The 31st has none, since the month chart has 30 bars. */
function getBucketIndex(date: Date, period: ChartPeriod): number {
  if (period === 'day') return date.getHours();
  return period === 'month' ? date.getDate() - 1 : date.getMonth();
}

/**
 * Adds up the values by hour, by day of the month, or by month. For example, one bar is the total of all events between
 * 10:00 and 11:00, on any day.
 */
export function sumByHourDayOrMonth(events: TimedValue[], period: ChartPeriod): Bar[] {
  const barValues: (number | null)[][] = Array.from({ length: BAR_COUNTS[period] }, () => []);
  for (const { time, value } of events) {
    const date = parseToDate(time);
    if (date) barValues[getBucketIndex(date, period)]?.push(readAbsoluteValue(value));
  }
  return barValues.map((values, index) => ({ label: getBarLabel(period, index), value: sumYuan(values) }));
}

const readAbsoluteValue = (value: unknown) => Math.abs(readNumber(value) ?? 0);

/** Returns the first day of the current period, and of the previous one. */
export function getPeriodStarts(period: ChartPeriod, now = new Date()): { current: Day; previous: Day } {
  const today = toDay(now);
  if (period === 'day') return { current: today, previous: addDays(today, -1) };
  if (period === 'month') return { current: startOfMonth(today), previous: startOfMonth(today, -1) };
  const year = now.getFullYear();
  return { current: `${year}-01-01`, previous: `${year - 1}-01-01` };
}

/** Returns the total of the current period so far, and of the whole previous period. */
export function getCurrentAndPreviousTotals(events: TimedValue[], period: ChartPeriod, now = new Date()) {
  const { current, previous } = getPeriodStarts(period, now);
  const since = (first: Day, until?: Day) =>
    sumYuan(
      events
        .filter(({ time }) => {
          const date = parseToDate(time);
          const day = date && toDay(date);
          return day && day >= first && (!until || day < until);
        })
        .map(({ value }) => readAbsoluteValue(value)),
    );
  return { current: since(current), previous: since(previous, current) };
}

/** Returns a text such as "↑ 25%". */
export function formatPercentChange({ current, previous }: { current: number; previous: number }): string {
  if (previous === 0) return current > 0 ? '↑ 100%' : '↑ 0%';
  const percent = ((current - previous) / previous) * 100;
  return `${percent < 0 ? '↓' : '↑'} ${Math.round(Math.abs(percent) * 10) / 10}%`;
}

/** Whether the rows, sorted from newest to oldest, reach back to before this day. */
export function hasRowsBefore(day: Day, rows: { time?: string }[]): boolean {
  const oldest = rows.findLast(({ time }) => parseToDate(time));
  const date = oldest && parseToDate(readText(oldest.time));
  return date !== undefined && toDay(date) < day;
}
