import { addDays, getCalendarWeeks, getLastDays, isValidDay, startOfMonth, toDay } from './calendar';

const at = (text: string) => new Date(`${text}T00:30:00`);

it.each([
  ['the night belongs to its own day', toDay(at('2026-12-23')), '2026-12-23'],
  ['seven days hold today', getLastDays(7, at('2026-03-10')), { first: '2026-03-04', last: '2026-03-10' }],
  ['a leap year has one more', addDays('2028-02-28', 1), '2028-02-29'],
  ['a day that there is', isValidDay('2028-02-29'), true],
  ['no such day', isValidDay('2027-02-29'), false],
  ['another way to write it', isValidDay('1996/4/18'), false],
  ['the month after December', startOfMonth('2026-12-23', 1), '2027-01-01'],
])('%s', (_name, found, expected) => expect(found).toEqual(expected));

it.each([
  ['2026-12-23', 5, '2026-11-30', '2027-01-03'],
  ['2026-08-01', 6, '2026-07-27', '2026-09-06'],
  ['2027-02-01', 5, '2027-02-01', '2027-03-07'],
])('draws the month of %s in %i weeks', (day, count, first, last) => {
  const weeks = getCalendarWeeks(day);
  expect([weeks.length, weeks[0]![0], weeks.at(-1)!.at(-1)]).toEqual([count, first, last]);
});
