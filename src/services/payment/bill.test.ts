/*
 * Checks how an amount typed as text is divided between coupons and WeChat or Alipay, and from
 * which amount an SMS code is needed. `calculateBill` caps the coupons at both the balance and the
 * amount, and leaves the remainder to the other payment method.
 */
import { calculateBill, needsSmsCodeAfterPassword } from './bill';

const takesCoupons = true;

// A wish of 0.125 is rounded to 0.13 before the cap of 30 applies. A balance of 0.125 is itself
// the cap and stays unrounded.
test.each([
  [{ amountText: '50', balance: 50, takesCoupons }, { mode: 'coupons' }],
  [
    { amountText: '50.01', balance: 50, takesCoupons },
    { mode: 'combined', coupons: 50, rest: 0.01 },
  ],
  [
    { amountText: '100', balance: 30, takesCoupons, wantedCoupons: 10 },
    { mode: 'combined', coupons: 10, rest: 90 },
  ],
  [
    { amountText: '100', balance: 30, takesCoupons, wantedCoupons: 999 },
    { mode: 'combined', coupons: 30, rest: 70 },
  ],
  [
    { amountText: '100', balance: 30, takesCoupons, wantedCoupons: 0.125 },
    { coupons: 0.13, rest: 99.87 },
  ],
  // Coupons never pay more than the balance, however the amounts are rounded.
  [
    { amountText: '100', balance: 0.125, takesCoupons },
    { coupons: 0.125, rest: 99.87 },
  ],
  [
    { amountText: '100.1', balance: 30.3, takesCoupons },
    { coupons: 30.3, rest: 69.8 },
  ],
  [{ amountText: '100', balance: 0, takesCoupons }, { mode: 'noCoupons' }],
  [
    { amountText: '100', balance: 30, takesCoupons: false },
    { mode: 'channel', amount: 100, coupons: 0, rest: 100 },
  ],
  [
    { amountText: '.', balance: 30, takesCoupons },
    { mode: 'empty', amount: 0 },
  ],
])('splits a bill between coupons and another payment method: %j → %j', (facts, bill) => {
  // `toMatchObject` compares just the fields that a row names, so rows may leave out `couponCap`
  // or `mode`.
  expect(calculateBill(facts)).toMatchObject(bill);
});

test('asks for an SMS code before a payment of ¥1000 or more', () => {
  expect([999.99, 1000].map(needsSmsCodeAfterPassword)).toEqual([false, true]);
});
