/*
 * Checks the axis maximum: 1234 needs steps of 308.5, which become 500, giving 2000.
 */
import { getChartScale } from './getChartScale';

test.each([
  [71, 80],
  [80, 80],
  [0, 4],
  [3, 4],
  [9, 12],
  [1234, 2000],
])('rounds up the highest number on the axis of a chart: %d → %d', (highest, top) => {
  expect(getChartScale(highest).max).toBe(top);
});
