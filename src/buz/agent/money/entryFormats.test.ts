/*
 * Checks how ledger times are worded relative to a fixed "now", which is passed in so that the
 * results don't depend on the day the tests run.
 */
import { formatRelativeLedgerTime } from './entryFormats';

/**
 * Months count from 0, so this is 1 January, 08:00 local time.
 */
const NEW_YEAR = new Date(2027, 0, 1, 8);

test.each([
  ['2027-01-01 00:00:00', '今天 00:00:00'],
  ['2027-01-03T09:05:03', '今天 09:05:03'],
  ['2026-12-31 23:59:59', '昨天 23:59:59'],
  ['2026-12-30 08:07:09', '2026-12-30 08:07:09'],
  ['刚刚', '刚刚'],
  [undefined, ''],
])("shows times in an agent's ledger relative to today: %s → %s", (time, words) => {
  expect(formatRelativeLedgerTime(time, NEW_YEAR)).toBe(words);
});

test("omits the year from dates of the current year in an agent's ledger", () => {
  expect(formatRelativeLedgerTime('2026-03-05 08:07:09', new Date(2026, 11, 24))).toBe('03-05 08:07:09');
});
