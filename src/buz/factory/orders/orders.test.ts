/*
 * Checks the amounts that `addAmountBreakdown` adds to union and mall orders. Both tests take the
 * first sample order and replace its channel and total, so the results depend on these two values
 * alone.
 */
import { addAmountBreakdown, SAMPLE_ORDERS } from './orders';

const order = (channel: string, totalAmount: number) =>
  addAmountBreakdown({ ...SAMPLE_ORDERS[0]!, channel, totalAmount });

test('splits the 10 % rebate of an affiliate order (联盟) between merchant and factory', () => {
  const { totalRebate, merchantCommission, factoryCommission } = order('union', 176);
  // Compared as text with two decimals, because the products may carry floating-point noise.
  expect([totalRebate, merchantCommission, factoryCommission].map((sum) => sum?.toFixed(2))).toEqual([
    '17.60',
    '12.32',
    '5.28',
  ]);
});

test('splits the price of a mall order into whole points and money', () => {
  expect(order('mall', 125)).toMatchObject({ pointsUsed: 37, cashAmount: 87.5 });
  // In floating-point numbers, 230 × 0.3 is just below 69: rounding it down would give 68.
  expect(order('mall', 230).pointsUsed).toBe(69);
  // 333 cents × 3 / 1000 is 0.999, which rounds down to no points.
  expect(order('mall', 3.33).pointsUsed).toBe(0);
});
