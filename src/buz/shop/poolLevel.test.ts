/*
 * Checks percentage and threshold together, because 9960 of 10,000 is 99.6, which would round to
 * 100 before the threshold is reached.
 */
import { getFillPercent, hasReachedThreshold } from './poolLevel';

test.each([
  [2500, 10_000, 25, false],
  [9960, 10_000, 99, false],
  [12_000, 10_000, 100, true],
  [0, 0, 0, true],
])('shows how full a dividend pool is: %d of %d → %d%%', (amount, threshold, percent, reached) => {
  expect(getFillPercent({ amount, threshold })).toBe(percent);
  expect(hasReachedThreshold({ amount, threshold })).toBe(reached);
});
