import { addUp, minus, readAmount, roundToCents } from '../formats/money';
import { couponsOf, isUnpayable, type BegunPayment } from './begunPayments';

/**
 * How an amount can be paid at a counter:
 * - `channel`: the merchant takes no coupons; WeChat or Alipay pay everything
 * - `noCoupons`: the consumer has none, with the same effect
 * - `coupons`: they cover the whole amount
 * - `combined`: they cover a part, and WeChat or Alipay the rest
 * - `empty`: nothing to pay yet
 */
export type BillMode = 'channel' | 'noCoupons' | 'coupons' | 'combined' | 'empty';

export interface Bill {
  mode: BillMode;
  /** All in yuan. The amount is what was typed, to any decimal. */
  amount: number;
  balance: number;
  /** The most that coupons can pay of the amount. */
  couponCap: number;
  /** What coupons and channel pay when they share the amount; to the cent, and together no more and no less. */
  coupons: number;
  rest: number;
}

interface Facts {
  amountText: string;
  balance: number;
  takesCoupons: boolean;
  /** The coupons' share as the consumer wants it; as much as possible when left out. */
  wantedCoupons?: number;
}

export function makeBill({ amountText, balance, takesCoupons, wantedCoupons = Infinity }: Facts): Bill {
  const amount = readAmount(amountText);
  const couponCap = Math.min(balance, amount);
  const coupons = Math.min(Number.isFinite(wantedCoupons) ? roundToCents(wantedCoupons) : couponCap, couponCap);
  return {
    mode: modeOf(amount, balance, takesCoupons),
    amount,
    balance,
    couponCap,
    coupons,
    rest: minus(amount, coupons),
  };
}

function modeOf(amount: number, balance: number, takesCoupons: boolean): BillMode {
  if (!takesCoupons) return 'channel';
  if (balance <= 0) return 'noCoupons';
  if (amount <= 0) return 'empty';
  return balance >= amount ? 'coupons' : 'combined';
}

/**
 * What the account tells, and what orders keep that nobody can pay: they are closed for whatever is paid next. The account
 * may not have been read since they left, so it is never more than there was then.
 */
export const couponsOnOffer = (balance: number, open: BegunPayment[]): number =>
  open
    .filter(isUnpayable)
    .reduce((sum, begun) => Math.max(sum, Math.min(begun.thing.balance ?? 0, addUp([sum, couponsOf(begun)]))), balance);

/** From this amount on, a payment from coupons wants an SMS code, too. */
const SMS_FROM = 1000;

export const needsSms = (amount: number) => amount >= SMS_FROM;

export const SMALLEST_AMOUNT = 0.01;
