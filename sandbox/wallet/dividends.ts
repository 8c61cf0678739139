import { roundToCents, subtractYuan, toCents } from '../../src/services/formats/money';
import type { Platform } from '../core/Platform';
import type { CounterOrder } from '../payment/CounterOrders';
import { CouponLedger } from './CouponLedger';
import { ShopLedger } from './ShopLedger';

/** Every payment at a counter comes back in this many instalments. */
export const PERIODS = 33;

/** One instalment that was paid out. */
export interface Payout {
  amount: number;
  at: Date;
  /** The settlement of the region's pool that it came from. */
  poolPeriod: number;
}

/** What an order pays back in all: its points, five times over. */
export const dividendOf = ({ amount, shop }: CounterOrder) =>
  roundToCents(amount * (Number(shop.row.offline_profit_ratio) / 100) * 5);

/** One of the equal parts of the whole, to the cent; the first ones take what is left over. */
function instalmentOf(order: CounterOrder, index: number): number {
  const cents = toCents(dividendOf(order));
  return (Math.floor(cents / PERIODS) + (index < cents % PERIODS ? 1 : 0)) / 100;
}

export const instalmentsOf = (order: CounterOrder): number[] =>
  Array.from({ length: PERIODS }, (_, index) => instalmentOf(order, index));

/** What the next settlement pays for it. */
export const nextInstalmentOf = (order: CounterOrder) =>
  dividendStateOf(order) === 'active' && !order.frozen ? instalmentOf(order, order.payouts.length) : 0;

export const unpaidOf = (order: CounterOrder) =>
  roundToCents(
    instalmentsOf(order)
      .slice(order.payouts.length)
      .reduce((sum, amount) => sum + amount, 0),
  );

export type DividendState = 'none' | 'active' | 'completed' | 'expired';

export function dividendStateOf({ state, payouts, hasExpired }: CounterOrder): DividendState {
  if (state !== 'paid') return 'none';
  if (payouts.length >= PERIODS) return 'completed';
  return hasExpired ? 'expired' : 'active';
}

/**
 * Pays the next instalment into the consumer's coupons, and as much into the shop's purse. A pool that is short pays
 * less than was expected.
 */
export function payInstalment(
  platform: Platform,
  order: CounterOrder,
  { at = new Date(), poolPeriod, short = 0 }: { at?: Date; poolPeriod: number; short?: number },
): void {
  const amount = subtractYuan(instalmentOf(order, order.payouts.length), short);
  order.payouts.push({ amount, at, poolPeriod });
  platform
    .of(CouponLedger)
    .post(order.person, amount, { description: '分红到账', bizType: 'dividend_installment', at, order });
  platform
    .of(ShopLedger)
    .post(order.shop, amount, { title: '分红入账', category: 'dividend', bizType: 'dividend_in', at, order });
}
