import { filledPercent, hasReached } from './poolLevel';

test.each([
  [2500, 10_000, 25, false],
  [9960, 10_000, 99, false],
  [12_000, 10_000, 100, true],
  [0, 0, 0, true],
])('a pool of %d with its line at %d is filled to %d%%', (amount, threshold, percent, reached) => {
  expect(filledPercent({ amount, threshold })).toBe(percent);
  expect(hasReached({ amount, threshold })).toBe(reached);
});
