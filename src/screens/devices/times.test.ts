/*
 * Checks both time formats against a fixed current time, so that the results don't depend on when
 * the tests run.
 */
import { formatRecordTime, formatTime } from './times';

const NOW = new Date('2026-03-01T10:00:00');

// The first two rows lie 59 and 61 seconds before NOW, on either side of a full minute.
test.each([
  ['2026-03-01 09:59:01', '刚刚'],
  ['2026-03-01 09:58:59', '1分钟前'],
  ['2026-02-28 09:00:00', '1天前'],
  ['2025-01-25 10:00:00', '400天前'],
  ['2026-03-02 10:00:00', '刚刚'],
  [undefined, '刚刚'],
])('shows when a device was last active: %s → %s', (time, words) => {
  expect(formatTime(time, NOW.getTime())).toBe(words);
});

test.each([
  ['2026-03-01 09:05:00', '09:05'],
  ['2026-02-28 23:10:00', '昨天 23:10'],
  ['2025-03-05 14:30:00', '03/05 14:30'],
  ['soon', 'soon'],
])('shows when somebody signed in on a device: %s → %s', (time, words) => {
  expect(formatRecordTime(time, NOW)).toBe(words);
});
