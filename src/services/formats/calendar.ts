/** A day of the phone's own calendar, as YYYY-MM-DD. Such texts sort as the days do. */
export type Day = string;

/** Either end may be open. */
export interface DayRange {
  first?: Day;
  last?: Day;
}

/** Never through UTC: in China that is still yesterday until eight in the morning. */
export const toDay = (date = new Date()): Day =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(pad).join('-');

const pad = (number: number) => String(number).padStart(2, '0');

/** Months begin with 0. Days beyond a month's end, and months beyond the year's, run on into the next. */
const dayAt = (year: number, month: number, day: number): Day => toDay(new Date(year, month, day));

const partsOf = (day: Day) => day.split('-').map(Number) as [year: number, month: number, day: number];

/** Whether a text names a day that there is. */
export const isDay = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text) && addDays(text, 0) === text;

export function addDays(day: Day, count: number): Day {
  const [year, month, date] = partsOf(day);
  return dayAt(year, month - 1, date + count);
}

/** Today and the days before it, `count` in all. */
export function lastDays(count: number, now = new Date()): Required<DayRange> {
  const last = toDay(now);
  return { first: addDays(last, 1 - count), last };
}

const MONTHS = { '1month': 1, '3months': 3, '6months': 6 };

export type Period = 'all' | keyof typeof MONTHS;

/**
 * The same day of an earlier month. Where that month is shorter it runs on into the next, as the platform counts: one
 * month before 31 March is 3 March.
 */
export function startOfPeriod(period: Period, now = new Date()): Day | undefined {
  if (period === 'all') return undefined;
  return dayAt(now.getFullYear(), now.getMonth() - MONTHS[period], now.getDate());
}

/** What a list is narrowed to: one of the usual periods, or days that were picked. */
export type Span = Period | Required<DayRange>;

export function daysOf(span: Span, now = new Date()): DayRange {
  if (typeof span !== 'string') return span;
  return span === 'all' ? {} : { first: startOfPeriod(span, now), last: toDay(now) };
}

/** The first day of the month that lies so many months from this day's. */
export function startOfMonth(day: Day, away = 0): Day {
  const [year, month] = partsOf(day);
  return dayAt(year, month - 1 + away, 1);
}

/** The weeks that a month touches, each from Monday on; five at least, so that a calendar keeps its height. */
export function weeksOf(day: Day): Day[][] {
  const start = startOfMonth(day);
  const [year, month] = partsOf(start);
  const before = (new Date(year, month - 1, 1).getDay() + 6) % 7;
  const length = new Date(year, month, 0).getDate();
  const weeks = Math.max(5, Math.ceil((before + length) / 7));
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_day, weekday) => addDays(start, week * 7 + weekday - before)),
  );
}
