import { getChartScale } from './getChartScale';

test.each([
  [71, 80],
  [80, 80],
  [0, 4],
  [3, 4],
  [9, 12],
  [1234, 2000],
])('a chart up to %d has a scale up to %d', (highest, top) => {
  expect(getChartScale(highest).max).toBe(top);
});
