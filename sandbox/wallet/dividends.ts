import { minus, roundToCents, toCents } from '../../src/services/formats/money';
import type { CounterOrder } from '../payment/CounterOrders';
import type { CouponLedger } from './CouponLedger';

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

/** The whole in equal parts to the cent; the first ones take what is left over. */
export function instalmentsOf(order: CounterOrder): number[] {
  const cents = toCents(dividendOf(order));
  return Array.from(
    { length: PERIODS },
    (_, index) => (Math.floor(cents / PERIODS) + (index < cents % PERIODS ? 1 : 0)) / 100,
  );
}

export const unpaidOf = (order: CounterOrder) =>
  order.payouts.reduce((left, _payout, index) => minus(left, instalmentsOf(order)[index]!), dividendOf(order));

export type DividendState = 'none' | 'active' | 'completed' | 'expired';

export function dividendStateOf({ state, payouts, hasExpired }: CounterOrder): DividendState {
  if (state !== 'paid') return 'none';
  if (payouts.length >= PERIODS) return 'completed';
  return hasExpired ? 'expired' : 'active';
}

/** Pays the next instalment into the consumer's coupons. A pool that is short pays less than was expected. */
export function payInstalment(
  ledger: CouponLedger,
  order: CounterOrder,
  { at = new Date(), poolPeriod, short = 0 }: { at?: Date; poolPeriod: number; short?: number },
): void {
  const amount = minus(instalmentsOf(order)[order.payouts.length]!, short);
  order.payouts.push({ amount, at, poolPeriod });
  const { account } = order.person;
  account.returned_amount = minus(account.returned_amount ?? 0, -amount);
  ledger.post(order.person, amount, { description: '分红到账', bizType: 'dividend_installment', at, order });
}
