/*
 * Checks the wording for each distance from a fixed "now", including a future day and unreadable
 * text.
 */
import { formatLedgerTime } from './formatLedgerTime';

/**
 * Months count from 0, so this is 1 March, five minutes after midnight.
 */
const NOW = new Date(2026, 2, 1, 0, 5);

test.each([
  ['2026-03-01 00:01:00', '今天 00:01'],
  ['2026-02-28 23:59:00', '昨天 23:59'],
  ['2026-02-27T08:00:00', '前天 08:00'],
  ['2026-02-26 08:00:00', '2月26日 08:00'],
  ['2025-12-31 08:00:00', '2025年12月31日 08:00'],
  ['2026-03-02 08:00:00', '3月2日 08:00'],
  ['刚刚', '刚刚'],
])('shows times in the diamond ledger relative to today: %s → %s', (value, shown) =>
  expect(formatLedgerTime(value, NOW)).toBe(shown),
);
