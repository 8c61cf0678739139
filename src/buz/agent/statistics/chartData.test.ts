/*
 * Checks the chart arithmetic with fixed dates: grouping into bars, totals of neighbouring periods
 * and the wording of a change.
 */
import { formatPercentChange, getCurrentAndPreviousTotals, sumByHourDayOrMonth } from './chartData';

const event = (time: string, value: unknown = 1) => ({ time, value });

test('shows the total of each hour, day or month as one bar of the chart', () => {
  // The unreadable time must be skipped. The event on the 31st counts for its hour and month, but
  // has no bar in the month chart.
  const events = [event('2026-10-30 10:30:00'), event('2026-12-24T10:05:00'), event('2026-12-31 11:00:00'), event('?')];
  const shown = (period: 'day' | 'month' | 'year') =>
    sumByHourDayOrMonth(events, period)
      .filter(({ value }) => value > 0)
      .map(({ label, value }) => `${label} ${value}`);
  expect(shown('day')).toEqual(['10:00 2', '11:00 1']);
  expect(shown('month')).toEqual(['24日 1', '30日 1']);
  expect(shown('year')).toEqual(['10月 1', '12月 2']);
});

test('adds up the income of each day, month or year to the cent', () => {
  // Plain floating point would make 0.1 + 0.2 slightly more than 0.3. The -3 counts as 3, since
  // amounts lose their sign.
  const events = [
    event('2027-01-01 08:00:00', '0.10'),
    event('2027-01-01 09:00:00', 0.2),
    event('2026-12-31 23:59:59', -3),
  ];
  // The third event is one second before the new year, so it belongs to the previous day, month
  // and year alike.
  const now = new Date(2027, 0, 1, 12);
  expect(getCurrentAndPreviousTotals(events, 'day', now)).toEqual({ current: 0.3, previous: 3 });
  expect(getCurrentAndPreviousTotals(events, 'month', now)).toEqual({ current: 0.3, previous: 3 });
  expect(getCurrentAndPreviousTotals(events, 'year', now)).toEqual({ current: 0.3, previous: 3 });
});

test.each([
  [250, 200, '↑ 25%'],
  [150, 200, '↓ 25%'],
  [30, 0, '↑ 100%'],
  [0, 0, '↑ 0%'],
  [2999.99, 3000, '↓ 0%'],
])('shows the change since the previous period in percent: %d after %d → %s', (current, previous, words) => {
  // 2999.99 after 3000 keeps its ↓, because the direction is chosen before rounding.
  expect(formatPercentChange({ current, previous })).toBe(words);
});
