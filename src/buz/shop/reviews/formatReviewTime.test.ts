/*
 * Checks the wording for each age of a review against a fixed current time, including text that is
 * no date and is cut at its first space.
 */
import { formatReviewTime } from './formatReviewTime';

/**
 * Months count from zero in this constructor, so 2 is March.
 */
const MORNING = new Date(2026, 2, 10, 8, 0);

test.each([
  ['2026-03-10 07:12:30', '今天 07:12'],
  // Only nine hours ago, but on the previous day.
  ['2026-03-09 23:00:00', '昨天 23:00'],
  ['2026-03-07 12:00:00', '3天前'],
  ['2026-03-03 12:00:00', '2026-03-03'],
  ['上周 三', '上周'],
])('shows when a review was written, relative to today: %s → %s', (written, shown) => {
  expect(formatReviewTime(written, MORNING)).toBe(shown);
});

test('shows the time of a reply that was just written', () => {
  expect(formatReviewTime(MORNING.toISOString(), MORNING)).toBe('今天 08:00');
});
