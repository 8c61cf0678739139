import { DAY_MS, HOUR_MS, twoDigits } from './clock';

/** A day of the phone's own calendar, as YYYY-MM-DD. Such texts sort as the days do. */
export type Day = string;

/** Either end may be open. */
export interface DayRange {
  first?: Day;
  last?: Day;
}

/** Never through UTC: in China that is still yesterday until eight in the morning. */
export const toDay = (date = new Date()): Day =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-');

/** Without summer time since 1991. */
const CHINA_AHEAD_MS = 8 * HOUR_MS;

/** The day on which this moment lies for the platform, wherever the phone is. */
export const dayInChina = (moment: Date): Day => new Date(moment.getTime() + CHINA_AHEAD_MS).toISOString().slice(0, 10);

const midnightOf = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** How many midnights lie between then and now. Rounded: a day of the change to summer time has 23 hours. */
export const daysSince = (date: Date, now = new Date()): number =>
  Math.round((midnightOf(now) - midnightOf(date)) / DAY_MS);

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

/**
 * The same day of an earlier month. Where that month is shorter it runs on into the next, as the platform counts: one
 * month before 31 March is 3 March.
 */
export function monthsBefore(day: Day, count: number): Day {
  const [year, month, date] = partsOf(day);
  return dayAt(year, month - 1 - count, date);
}

/** As `Date` counts them. */
export const SUNDAY = 0;
const MONDAY = 1;

/** The first day of the week that holds this one. */
export function startOfWeek(day: Day, begins = MONDAY): Day {
  const [year, month, date] = partsOf(day);
  return addDays(day, -((new Date(year, month - 1, date).getDay() - begins + 7) % 7));
}

/** The first day of the month that lies so many months from this day's. */
export function startOfMonth(day: Day, away = 0): Day {
  const [year, month] = partsOf(day);
  return dayAt(year, month - 1 + away, 1);
}

/** The weeks that a month touches, each from Monday on; five at least, so that a calendar keeps its height. */
export function weeksOf(day: Day): Day[][] {
  const monday = startOfWeek(startOfMonth(day));
  const weeks = addDays(monday, 5 * 7) < startOfMonth(day, 1) ? 6 : 5;
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_day, weekday) => addDays(monday, week * 7 + weekday)),
  );
}
