import { DAY_MS, HOUR_MS, twoDigits } from './clock';

/** A date in the phone's time zone, as YYYY-MM-DD. Such dates can be compared and sorted as text. */
export type Day = string;

/** If `first` or `last` is missing, the range is open at that end. */
export interface DayRange {
  first?: Day;
  last?: Day;
}

/** Returns the date in the phone's time zone. Don't use UTC: in China, it would return yesterday's date until 8 a.m. */
export const toDay = (date = new Date()): Day =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-');

/** China's time is always UTC+8, because the country has had no daylight saving time since 1991. */
const CHINA_UTC_OFFSET_MS = 8 * HOUR_MS;

/**
 * Returns the date in China at a given moment. The server uses this date, even if the phone is in another time zone.
 */
export const dayInChina = (moment: Date): Day =>
  new Date(moment.getTime() + CHINA_UTC_OFFSET_MS).toISOString().slice(0, 10);

const getMidnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/**
 * Returns how many midnights have passed since the date. The result is rounded, because a day has 23 or 25 hours when
 * daylight saving time begins or ends.
 */
export const daysSince = (date: Date, now = new Date()): number =>
  Math.round((getMidnight(now) - getMidnight(date)) / DAY_MS);

/** January is month 0. If the day or month is too large, the date continues in the next month or year. */
const createDay = (year: number, month: number, day: number): Day => toDay(new Date(year, month, day));

const splitDay = (day: Day) => day.split('-').map(Number) as [year: number, month: number, day: number];

/** Whether the text is a date that exists, as YYYY-MM-DD. */
export const isValidDay = (text: string): boolean => /^\d{4}-\d\d-\d\d$/.test(text) && addDays(text, 0) === text;

export function addDays(day: Day, count: number): Day {
  const [year, month, date] = splitDay(day);
  return createDay(year, month - 1, date + count);
}

/** Returns the last `count` days, including today. */
export function getLastDays(count: number, now = new Date()): Required<DayRange> {
  const last = toDay(now);
  return { first: addDays(last, 1 - count), last };
}

/**
 * Returns the same day of an earlier month. If that month is too short, the date moves into the next month, as on the
 * server: one month before 31 March is 3 March.
 */
export function subtractMonths(day: Day, count: number): Day {
  const [year, month, date] = splitDay(day);
  return createDay(year, month - 1 - count, date);
}

/** Weekday numbers, as `Date.getDay` returns them. */
export const SUNDAY = 0;
const MONDAY = 1;

export function startOfWeek(day: Day, firstWeekday = MONDAY): Day {
  const [year, month, date] = splitDay(day);
  return addDays(day, -((new Date(year, month - 1, date).getDay() - firstWeekday + 7) % 7));
}

/** Returns the first day of the month, or of the month that is `monthOffset` months later. */
export function startOfMonth(day: Day, monthOffset = 0): Day {
  const [year, month] = splitDay(day);
  return createDay(year, month - 1 + monthOffset, 1);
}

/**
 * Returns the weeks that a calendar shows for a month, beginning on Mondays. There are at least five, so that the
 * calendar doesn't become smaller in a short month.
 */
export function getCalendarWeeks(day: Day): Day[][] {
  const monday = startOfWeek(startOfMonth(day));
  const weeks = addDays(monday, 5 * 7) < startOfMonth(day, 1) ? 6 : 5;
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_day, weekday) => addDays(monday, week * 7 + weekday)),
  );
}
