/*
 * Checks the text made from business types and server times, including blank, unknown and undated
 * input. The "constructor" case guards the own-property lookup: plain indexing would find the
 * member inherited from `Object.prototype`.
 */
import { bizTypeLabel, formatTransactionTime } from './transactionLabels';

test.each([
  ['offline_coupon_principal', '线下买单·订单本金'],
  [' REFUND ', '退款'],
  ['cash_back', '其他（cash_back）'],
  ['constructor', '其他（constructor）'],
  [' ', '-'],
])('names the type of a wallet transaction: "%s" → %s', (key, label) => {
  expect(bizTypeLabel(key)).toBe(label);
});

test.each([
  ['2025-03-01T08:05:09.000Z', '2025-03-01 08:05'],
  ['2025-03-01 23:05:09', '2025-03-01 23:05'],
  ['昨天', '昨天'],
  [null, '-'],
])('shows the time of a wallet transaction as the server has written it: %s → %s', (value, shown) => {
  expect(formatTransactionTime(value)).toBe(shown);
});
