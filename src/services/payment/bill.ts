import { parseAmount, roundToCents, subtractYuan } from '../formats/money';

/**
 * Which payment methods the user can choose:
 * - `channel`: the shop takes no coupons, so WeChat or Alipay pays everything
 * - `noCoupons`: the user has no coupons, so WeChat or Alipay pays everything
 * - `coupons`: the coupons cover the whole amount
 * - `combined`: the coupons cover a part, and WeChat or Alipay pays the rest
 * - `empty`: the user has coupons, but hasn't entered an amount yet
 */
export type BillMode = 'channel' | 'noCoupons' | 'coupons' | 'combined' | 'empty';

export interface Bill {
  mode: BillMode;
  /** In yuan, like all amounts here. */
  amount: number;
  balance: number;
  /** The most that coupons can pay of the amount. 0 if the shop takes no coupons. */
  couponCap: number;
  /**
   * If coupons and another payment method share the amount, coupons pay `coupons`, and WeChat or Alipay pays `rest`.
   * Together they are the amount, rounded to the cent.
   */
  coupons: number;
  rest: number;
}

interface BillInput {
  amountText: string;
  balance: number;
  takesCoupons: boolean;
  /** How much the user wants to pay with coupons. If missing, coupons pay as much as possible. */
  wantedCoupons?: number;
}

export function calculateBill({ amountText, balance, takesCoupons, wantedCoupons = Infinity }: BillInput): Bill {
  const amount = parseAmount(amountText);
  const couponCap = takesCoupons ? Math.min(balance, amount) : 0;
  const coupons = Math.min(Number.isFinite(wantedCoupons) ? roundToCents(wantedCoupons) : couponCap, couponCap);
  return {
    mode: modeOf(amount, balance, takesCoupons),
    amount,
    balance,
    couponCap,
    coupons,
    rest: subtractYuan(amount, coupons),
  };
}

function modeOf(amount: number, balance: number, takesCoupons: boolean): BillMode {
  if (!takesCoupons) return 'channel';
  if (balance <= 0) return 'noCoupons';
  if (amount <= 0) return 'empty';
  return balance >= amount ? 'coupons' : 'combined';
}

/** From this amount in yuan, payments that need the payment password also need an SMS code. */
const MIN_SMS_AMOUNT = 1000;

export const needsSmsCodeAfterPassword = (amount: number) => amount >= MIN_SMS_AMOUNT;

export const MIN_AMOUNT = 0.01;
