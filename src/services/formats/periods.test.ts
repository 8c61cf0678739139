/*
 * Checks the first day of each listed period against a fixed current date.
 */
import { getPeriodDays, type Period } from './periods';

// The day counts include today: 29 days before 10 March is 9 February.
it.each<[Period, today: string, first: string | undefined]>([
  ['all', '2026-03-31', undefined],
  ['today', '2026-03-31', '2026-03-31'],
  // 1 March 2026 is a Sunday.
  ['week', '2026-03-01', '2026-02-23'],
  ['week', '2026-03-02', '2026-03-02'],
  ['sundayWeek', '2026-03-01', '2026-03-01'],
  ['sundayWeek', '2026-03-02', '2026-03-01'],
  ['month', '2026-03-31', '2026-03-01'],
  ['quarter', '2026-05-15', '2026-04-01'],
  ['quarter', '2026-12-31', '2026-10-01'],
  ['year', '2026-05-15', '2026-01-01'],
  ['7days', '2026-03-01', '2026-02-23'],
  ['30days', '2026-03-10', '2026-02-09'],
  // If the earlier month is too short, the date moves into the next month.
  ['1month', '2026-03-31', '2026-03-03'],
  ['1month', '2028-03-31', '2028-03-02'],
  ['3months', '2026-02-15', '2025-11-15'],
  ['6months', '2026-08-31', '2026-03-03'],
])('finds the first day of a period: %s on %s', (period, today, first) => {
  // Without an offset, this is local time. Ahead of UTC, the UTC date is still the previous day,
  // so a day taken from UTC would fail here.
  const lateAtNight = new Date(`${today}T00:05:00`);
  expect(getPeriodDays(period, lateAtNight)).toEqual(first ? { first, last: today } : {});
});
