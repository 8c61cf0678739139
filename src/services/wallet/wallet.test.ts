/*
 * Checks the wallet's calculations and display texts with fixed inputs, from dividend rights and
 * payout times to coupon records and card numbers. The functions are called directly, without
 * mocks or stored state, so no test depends on another. Amounts are compared exactly, which makes
 * the rounding part of what is checked.
 */
import type { DividendRightInstallment } from '../../api/account/dividends';
import type { OfflineOrder } from '../../api/account/offlineOrders';
import { isBranchPrcptcdCode, isCnapsPairComplete } from './branchCodes';
import { formatCardNumber, maskCard } from './cardNumbers';
import {
  filterRecordsByDays,
  getCouponRecordDisplayDescription,
  getSignedAmount,
  sumRecordAmounts,
} from './couponRecords';
import { estimateInstalments, formatInstallmentPaidAt, toInstalments } from './instalments';
import { getNextSettlementTime } from './nextSettlementTime';
import { consumerDividendRightYuan, formatDividendFormula, hasDividendEnded } from './offlineDividend';

const order = (fields: Partial<OfflineOrder>): OfflineOrder => ({
  id: '1',
  shopName: '慢时光咖啡',
  amount: 100,
  status: 'finished',
  createdAt: '2026-12-21 12:36:04',
  ...fields,
});

// A missing ratio counts as 15, but a ratio of 0 stays 0. The odd amounts guard the rounding and
// the order of multiplication: 2.05 × 10% × 5 is 1.025 and must become 1.03, while 3.18 × 15% × 5
// is 2.385 on paper but ends up just below that in binary, so 2.38 is expected.
test.each<[OfflineOrder['amount'], OfflineOrder['profitRatio'], number | null]>([
  [100, undefined, 75],
  ['0.30', null, 0.23],
  [2.05, 10, 1.03],
  [3.18, 15, 2.38],
  [12.34, '12.5', 7.71],
  [50, 0, 0],
  ['', 15, null],
])(
  'calculates how much a customer gets back for an order: %s yuan, points ratio %s → %s',
  (amount, profitRatio, right) => {
    expect(consumerDividendRightYuan(order({ amount, profitRatio }))).toBe(right);
  },
);

test('shows the formula for the dividends of an order', () => {
  expect(formatDividendFormula(order({}))).toBe('100.00 × 15% × 5 = ¥75.00');
});

test('shows the dividends of an order as ended after the last instalment', () => {
  expect([32, 33].map((dividendPaidPeriods) => hasDividendEnded(order({ dividendPaidPeriods })))).toEqual([
    false,
    true,
  ]);
  // A refund ends the dividends even though this order has no paid instalments.
  expect(hasDividendEnded(order({ isRefunded: true }))).toBe(true);
});

// The status may be text or a number. A paid row with an empty actual amount falls back to the
// planned 3.34, and an unpaid row shows none, even if one is given, here 9. Pool period 0 counts
// as none.
test('shows the amount that was paid out for a dividend instalment, not the planned one', () => {
  const row = (fields: Partial<DividendRightInstallment>) => ({ period_no: 1, period_amount: '3.34', ...fields });
  const shown = toInstalments([
    row({ status: '1', actual_paid_amount: '3.33', payout_pool_period_no: 5 }) as DividendRightInstallment,
    row({ status: 1, actual_paid_amount: '' }) as DividendRightInstallment,
    row({ status: 0, actual_paid_amount: 9, payout_pool_period_no: 0 }) as DividendRightInstallment,
  ]);
  expect(shown.map(({ actual, poolPeriod }) => [actual, poolPeriod])).toEqual([
    [3.33, 5],
    [3.34, undefined],
    [undefined, undefined],
  ]);
  expect(estimateInstalments(75, 5).filter(({ actual }) => actual !== undefined)).toHaveLength(5);
});

// A time without a zone counts as China's time already and is only tidied, while the one with Z
// moves from 00:05 to 08:05.
test.each([
  ['2025-01-02 8:05', '2025-01-02 08:05:00'],
  ['2025-01-02 08:05:07.123', '2025-01-02 08:05:07'],
  ['2025-01-02T00:05:07Z', '2025-01-02 08:05:07'],
  ['soonTenough', 'soon enough'],
  [null, ''],
])("shows the time of a payment in China's time zone: %s", (sent, shown) => {
  expect(formatInstallmentPaidAt(sent)).toBe(shown);
});

// These times have no offset, so they are parsed in the machine's time zone, the same one that the
// function calculates in.
test.each([
  ['on Monday before noon → on Monday at 12:00', '2026-12-21T11:59:59.400', '2026-12-21T12:00'],
  ['on Monday at 12:00 → on Monday at 18:00', '2026-12-21T12:00:00', '2026-12-21T18:00'],
  ['on Friday evening → on Monday at 12:00', '2026-12-18T18:00:00', '2026-12-21T12:00'],
  ['on Sunday → on Monday at 12:00', '2026-12-20T23:59:59', '2026-12-21T12:00'],
])('shows when the next dividends are paid out: %s', (_, now, next) => {
  expect(getNextSettlementTime(Date.parse(now))).toBe(Date.parse(next));
});

test('adds up the income and expenses of the chosen days only', () => {
  const record = (type: string, amount: number | string, time: string) => ({ id: time, type, amount, time });
  const records = [
    record('income', '4.33', '2026-12-22 18:00:04'),
    record('income', 0.1, '2026-12-21 00:00:00'),
    record('income', 0.2, '2026-12-21 23:59:59'),
    record('expense', 3.6, '2026-12-21 10:00:00'),
    record('pending', 7.2, '2026-12-21 10:00:00'),
    record('income', 5, 'yesterday'),
  ];
  // Both ends of the range are included, so 00:00:00 and 23:59:59 stay. The pending record is
  // among the four but in neither sum. Plain addition of 0.1 and 0.2 would give
  // 0.30000000000000004.
  const day = filterRecordsByDays(records, { first: '2026-12-21', last: '2026-12-21' });
  expect([day.length, sumRecordAmounts(day, 'income'), sumRecordAmounts(day, 'expense')]).toEqual([4, 0.3, 3.6]);
  expect(records.map(getSignedAmount)).toEqual([4.33, 0.1, 0.2, -3.6, -7.2, 5]);
  const offset = { ...records[3]!, bizType: ' offline_refund_clawback_debt_offset ', description: '退款回收' };
  expect(getCouponRecordDisplayDescription(offset)).toBe('退款待扣自动抵扣');
});

test("refuses the code of a bank branch without the branch's name", () => {
  const codes = ['12345678', '123456789', '1234567890', ' 102100099996 ', '10210009999-6', ''];
  // Ten digits are enough and nine are not. Spaces around a code are accepted, a hyphen inside
  // isn't.
  expect(codes.map(isBranchPrcptcdCode)).toEqual([false, false, true, true, false, false]);
  expect([' ', '支行'].map((name) => isCnapsPairComplete('102100099996', name))).toEqual([false, true]);
});

test('shows only the last four digits of a bank card', () => {
  expect(formatCardNumber('6228-4800-1234-5676-021')).toBe('6228 4800 1234 5676 021');
  expect(['6228 4800 1234 5676', '6021'].map(maskCard)).toEqual(['**** **** **** 5676', '6021']);
});
