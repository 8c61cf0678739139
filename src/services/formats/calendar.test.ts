/*
 * Checks the date functions where they could be a day, month or week off.
 */
import { addDays, getCalendarWeeks, getLastDays, isValidDay, startOfMonth, toDay } from './calendar';

/**
 * Without a time zone, the text is read as local time. In China, the UTC date would still be the
 * day before.
 */
const at = (text: string) => new Date(`${text}T00:30:00`);

it.each([
  ['the new day begins at midnight', toDay(at('2026-12-23')), '2026-12-23'],
  ['the last seven days include today', getLastDays(7, at('2026-03-10')), { first: '2026-03-04', last: '2026-03-10' }],
  ['29 February in a leap year', addDays('2028-02-28', 1), '2028-02-29'],
  ['a valid date', isValidDay('2028-02-29'), true],
  ["a date that doesn't exist", isValidDay('2027-02-29'), false],
  ['a date in another format', isValidDay('1996/4/18'), false],
  ['January follows December', startOfMonth('2026-12-23', 1), '2027-01-01'],
])('calculates dates across months and leap years: %s', (_name, found, expected) => expect(found).toEqual(expected));

// August 2026 begins on a Saturday: five weeks from 27 July would end on 30 August, so a sixth is
// needed. February 2027 fills exactly four weeks, but gets five.
it.each([
  ['2026-12-23', 5, '2026-11-30', '2027-01-03'],
  ['2026-08-01', 6, '2026-07-27', '2026-09-06'],
  ['2027-02-01', 5, '2027-02-01', '2027-03-07'],
])('shows a month in whole weeks: %s', (day, count, first, last) => {
  const weeks = getCalendarWeeks(day);
  expect([weeks.length, weeks[0]![0], weeks.at(-1)!.at(-1)]).toEqual([count, first, last]);
});
