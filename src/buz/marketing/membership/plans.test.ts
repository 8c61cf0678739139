/*
 * Checks how the expiry date is worked out, from a given end and from today.
 */
import { calculateExpireDate } from './plans';

// A day that the target month lacks runs over into the next: 31 February 2025 becomes 3 March, and
// in a leap year 2 March.
test.each([
  ['2025-01-15', 3, '2025-04-15'],
  ['2025-01-31', 1, '2025-03-03'],
  ['2024-01-31', 1, '2024-03-02'],
  ['2024-02-29', 12, '2025-03-01'],
])('extends a membership from its current end: %s + %i months → %s', (until, months, end) => {
  expect(calculateExpireDate(months, until)).toBe(end);
});

test("starts a new membership on today's date", () => {
  // Months count from 0, so this is 10 May. At 1 a.m. local time the UTC date can still be the
  // 9th, which would show up here.
  jest.useFakeTimers({ now: new Date(2025, 4, 10, 1) });
  expect(calculateExpireDate(1)).toBe('2025-06-10');
  // A date that can't be read counts as none.
  expect(calculateExpireDate(1, 'soon')).toBe('2025-06-10');
  jest.useRealTimers();
});
