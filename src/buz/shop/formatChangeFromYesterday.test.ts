/*
 * Checks the wording for growth, decline and no change, and for a yesterday of 0, where no
 * percentage can be calculated.
 */
import { formatChangeFromYesterday } from './formatChangeFromYesterday';

test.each([
  [0, 0, '较昨日 无变化'],
  [88, 0, '较昨日 新增营收'],
  [250, 200, '较昨日 ↑ 25.0%'],
  [150, 200, '较昨日 ↓ 25.0%'],
  [200, 200, '较昨日 ↑ 0.0%'],
  [0, 200, '较昨日 ↓ 100.0%'],
])("compares today's revenue with yesterday's: %d after %d → %s", (today, yesterday, words) => {
  expect(formatChangeFromYesterday(today, yesterday)).toBe(words);
});
