/*
 * Checks both display formats, and what is shown for values that aren't dates.
 */
import { formatDisplayDate, formatDisplayDateTime } from './displayDate';

// The rows with "Z" or without a time are read as UTC, so the results need a UTC+8 time zone:
// 23:30 becomes 07:30 the next day.
test.each([
  ['2024-05-01 09:05:00', '2024年5月1日', '2024年5月1日 周\u2060三\u00a009:05'],
  ['2024-05-01T23:30:00Z', '2024年5月2日', '2024年5月2日 周\u2060四\u00a007:30'],
  ['2024-05-01', '2024年5月1日', '2024年5月1日 周\u2060三\u00a008:00'],
  [new Date(2024, 11, 8, 0, 3), '2024年12月8日', '2024年12月8日 周\u2060日\u00a000:03'],
])('shows a date in Chinese: %s', (value, date, dateTime) => {
  expect([formatDisplayDate(value), formatDisplayDateTime(value)]).toEqual([date, dateTime]);
});

test.each([
  [undefined, '—'],
  ['  ', '—'],
  [' 审核中 5 ', '审核中 5'],
  [1714525200000, '1714525200000'],
  ['2024-02-31', '2024-02-31'],
  ['2024-05-01 25:00', '2024-05-01 25:00'],
])('shows an invalid date as the server has sent it: %s', (value, shown) => {
  expect(formatDisplayDate(value)).toBe(shown);
});
