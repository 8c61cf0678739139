import { roundToCents, subtractYuan, toCents } from '../../src/services/formats/money';
import type { LocalServer } from '../core/LocalServer';
import type { CounterOrder } from '../payment/CounterOrders';
import { CouponLedger } from './CouponLedger';
import { ShopLedger } from './ShopLedger';

/** Each payment at a counter earns dividends (分红) in this many instalments. */
export const INSTALMENT_COUNT = 33;

export interface Payout {
  amount: number;
  at: Date;
  /** Number of the settlement in which the region's pool paid this instalment. */
  poolPeriod: number;
}

/** Returns the total of an order's dividends: five times the points that the shop gives for it. */
export const getDividendTotal = ({ amount, shop }: CounterOrder) =>
  roundToCents(amount * (Number(shop.row.offline_profit_ratio) / 100) * 5);

/**
 * Returns one of the equal instalments in yuan. If the cents can't be divided equally, the first instalments are a cent
 * higher.
 */
function getInstalment(order: CounterOrder, index: number): number {
  const cents = toCents(getDividendTotal(order));
  return (Math.floor(cents / INSTALMENT_COUNT) + (index < cents % INSTALMENT_COUNT ? 1 : 0)) / 100;
}

export const getInstalments = (order: CounterOrder): number[] =>
  Array.from({ length: INSTALMENT_COUNT }, (_, index) => getInstalment(order, index));

/** Returns the dividend in yuan that the order gets in the next settlement, or 0 if it gets none. */
export const getNextInstalment = (order: CounterOrder) =>
  getDividendState(order) === 'active' && !order.freeze ? getInstalment(order, order.payouts.length) : 0;

export const getUnpaidDividend = (order: CounterOrder) =>
  roundToCents(
    getInstalments(order)
      .slice(order.payouts.length)
      .reduce((sum, amount) => sum + amount, 0),
  );

export type DividendState = 'none' | 'active' | 'completed' | 'expired';

export function getDividendState({ state, payouts, hasExpired }: CounterOrder): DividendState {
  if (state !== 'paid') return 'none';
  if (payouts.length >= INSTALMENT_COUNT) return 'completed';
  return hasExpired ? 'expired' : 'active';
}

/**
 * Pays the next instalment to the customer, and the same amount to the shop. If the pool is short of money,
 * `missingAmount` is deducted.
 */
export function payNextInstalment(
  server: LocalServer,
  order: CounterOrder,
  { at = new Date(), poolPeriod, missingAmount = 0 }: { at?: Date; poolPeriod: number; missingAmount?: number },
): void {
  const amount = subtractYuan(getInstalment(order, order.payouts.length), missingAmount);
  order.payouts.push({ amount, at, poolPeriod });
  server
    .getState(CouponLedger)
    .addEntry(order.customer, amount, { description: '分红到账', bizType: 'dividend_installment', at, order });
  server
    .getState(ShopLedger)
    .addEntry(order.shop, amount, { title: '分红入账', category: 'dividend', bizType: 'dividend_in', at, order });
}
