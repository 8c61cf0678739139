/*
 * Pins down the order formats with sample orders: the payment line, the dividend of one order,
 * whether an order has dividends, and the totals of a list.
 */
import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import {
  canShowDividendDetail,
  getOrderTotals,
  hybridPayComposeLine,
  merchantDetailDividendYuan,
} from './offlineOrderFormats';

/**
 * An order with only the required fields; each test adds what it is about.
 */
const order = (changes: Partial<ShopOfflineOrder>): ShopOfflineOrder => ({ id: 1, amount: 100, ...changes });

// Parts below 0.01 yuan, such as 0.004, and unreadable ones are left out.
test.each([
  [{ couponAmount: 0.004, wechatAmount: 10 }, '微信¥10.00'],
  [{ couponAmount: '12.5', alipayAmount: 3 }, '消费券¥12.50，支付宝¥3.00'],
  [{ couponAmount: 'unknown', wechatAmount: 0 }, ''],
])('lists how much of an order was paid with each payment method: %j → %s', (parts, line) => {
  expect(hybridPayComposeLine(order(parts))).toBe(line);
});

// Without a server amount the estimate applies: 14.93 is 75% of 19.90, 14.925, rounded up.
test('shows the dividend that the server has calculated instead of an estimate', () => {
  expect(merchantDetailDividendYuan(order({ merchantDividendRightTotal: '70.8' }))).toBe(70.8);
  expect(merchantDetailDividendYuan(order({ amount: 19.9 }))).toBe(14.93);
});

test('shows no dividends for an unpaid order', () => {
  expect(canShowDividendDetail(order({ orderStatus: 3, paidAt: ' ' }))).toBe(false);
  expect(canShowDividendDetail(order({ orderStatus: 0, paidAt: '2026-12-24 12:00:00' }))).toBe(true);
});

// All readable amounts count: 100.40 + 50.20 + 20 = 170.60. Only the first order adds dividends.
test('leaves unpaid and refunded orders out of the total dividends', () => {
  const orders = [
    order({ amount: '100.40', orderStatus: 1 }),
    order({ amount: 50.2, orderStatus: 2, isRefunded: true }),
    order({ amount: '20', orderStatus: 3 }),
    order({ amount: 'unknown', orderStatus: 1 }),
  ];
  expect(getOrderTotals(orders)).toEqual({ amount: 170.6, dividends: 75.3 });
});
