/*
 * Checks how earnings are signed, dated, filtered and summed up. The tables cover single values in
 * the forms that a record can contain, while the last test sends a list through the filter and
 * then sums up what is left.
 */
import type { PromoterRecord } from '../../api/account/talent';
import { filterAndSortRecords, parseRecordTime, sumIncomeAndExpense, toSignedAmount } from './earningsRecord';

test.each([
  [12.5, 'expense', '+', 12.5],
  ['-3.5', 'income', '-', 3.5],
  [0, 'income', '+', 0],
  [0, undefined, '-', 0],
  ['无', 'income', '+', 0],
  [undefined, undefined, '-', 0],
])('shows earnings with a plus or minus sign: %p, %p → %s%s', (amount, type, sign, value) => {
  expect(toSignedAmount(amount, type)).toEqual({ sign, value });
});

test.each([
  ['2024-05-01T20:05:00.000Z', '2024-05-01 20:05:00'],
  ['2024-05-01T20:05:00Z', '2024-05-01 20:05:00'],
  ['2024-05-01T10:20:30.123', '2024-05-01 10:20:30'],
  ['昨天', '昨天'],
  [undefined, ''],
])('shows the time of earnings as the server has written it: %s → %s', (time, written) => {
  expect(parseRecordTime(time).text).toBe(written);
});

// Record 4 is outside the range as written and also eight hours later. Record 5 gets in by its day
// in China, but is sorted by its written time, so it comes last.
test('includes earnings from late in the evening in the total of that day', () => {
  const records = [
    { id: 1, amount: '-3.5', time: '2024-05-01T08:00:00.000Z' },
    { id: 2, amount: 0.1, time: '2024-05-01T20:05:00.000Z' },
    { id: 3, amount: 0.2, time: '2024-05-01T23:59:59.000Z' },
    { id: 4, amount: 9, time: '2024-05-02T00:00:00.000Z' },
    // In China, this is half past midnight on 1 May, if the Z really stands for UTC.
    { id: 5, amount: 0.4, time: '2024-04-30T16:30:00.000Z' },
  ] satisfies PromoterRecord[];
  const shown = filterAndSortRecords(records, { first: '2024-05-01', last: '2024-05-01' });
  expect(shown.map(({ id }) => id)).toEqual([3, 2, 1, 5]);
  // The sum is made in cents: 20 + 10 + 40 = 70. Adding the decimals directly would give
  // 0.7000000000000001.
  expect(sumIncomeAndExpense(shown)).toEqual({ income: 0.7, expense: 3.5 });
});
