import { readId, type Id } from '../../api/core/fields';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { createUnconfirmedRequest, createUnconfirmedStore, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import type { TrackedPayment } from './paymentTracker';

/** A payment that the customer makes by scanning a shop's payment code. All amounts are in yuan. */
export type CounterPayment = {
  /** The token in the shop's payment code. A shop may have several codes. */
  share: string;
  /** Used only on the phone, never sent to the server. */
  merchantId?: Id;
  amount: number;
} & (
  | { kind: 'coupon' }
  /** Coupons pay `couponAmount`, and Alipay pays the rest. */
  | { kind: 'combined'; couponAmount: number }
  /** Alipay pays the whole amount. */
  | { kind: 'aggregate' }
  /**
   * WeChat's mini-program creates the order, and takes the money and the coupons. The app itself doesn't send the
   * payment to the server.
   */
  | { kind: 'wechat'; couponAmount?: number }
);

export type Payee = Pick<CounterPayment, 'share' | 'merchantId'>;

/** The request itself takes the coupons. */
export const usesOnlyCoupons = ({ kind }: CounterPayment) => kind === 'coupon';
/** The request creates an order, then Alipay opens. Alipay never opens without an order number. */
export const usesAlipay = ({ kind }: CounterPayment) => kind === 'combined' || kind === 'aggregate';
/** No request is sent: WeChat opens, creates the order and takes the money. */
export const usesWechat = ({ kind }: CounterPayment) => kind === 'wechat';

export const DEFAULT_SHOP_NAME = '商家';

/**
 * What the app knows of a payment:
 * - `sent`: sending has begun, and the result is unknown. Alipay or WeChat isn't open yet, so nothing can be paid there
 * - `open`: Alipay or WeChat was opened for this payment
 * - `user says paid`: the user says that they have paid there
 * - `given up`: the user says that they haven't paid, or Alipay or WeChat was never opened, or the order was closed
 */
type Stage = 'sent' | 'open' | 'user says paid' | 'given up';

/**
 * What is stored about the shop with each payment. The cashier fills in these fields (`useCashier.ts`), and every screen
 * can read them from the payment.
 */
export interface ShopDetails {
  /** The shop's name, by which the payment's order is found in the list of orders. */
  shop?: string;
}

interface PaymentInfo extends TrackedPayment, ShopDetails {
  payment: CounterPayment;
  stage: Stage;
  /** Missing until the server or WeChat has reported the number. */
  orderNo?: string;
  /**
   * The order numbers that existed before the payment was sent. Only a newer order can belong to this payment. Missing
   * if the server refused the list or didn't send it in time, and for payments by Alipay alone, which don't need it.
   */
  ordersBefore?: string[];
  /**
   * Set if the server has refused the payment, which must not be sent again: it may contain an SMS code. An order may
   * exist all the same, because phones and browsers sometimes send a request twice, and the server refuses the second.
   */
  isRefused?: true;
  /** Whether the reason of the refusal may be an earlier copy of the same request. An order may then still appear. */
  mayBeDuplicate?: boolean;
}

export type UnconfirmedPayment = Unconfirmed<PaymentInfo>;

/** Payments at shops whose result the user hasn't read yet. They are stored on the phone. */
export const unconfirmedPayments = createUnconfirmedStore<PaymentInfo>('@pay:unconfirmed');

/** Returns whether two payments go to the same shop, even if the customer scanned two different codes. */
export function isSamePayee(one: Payee, other: Payee): boolean {
  const merchantId = readId(one.merchantId);
  return one.share === other.share || (Boolean(merchantId) && merchantId === readId(other.merchantId));
}

export const findUnconfirmedPaymentsAt = async (payee: Payee): Promise<UnconfirmedPayment[]> =>
  (await unconfirmedPayments.list()).filter(({ info }) => isSamePayee(info.payment, payee));

/**
 * Returns the payment as it is stored now, or undefined if it was removed, for example because the user has read the
 * result.
 */
export const findStoredPayment = async ({ requestId }: UnconfirmedPayment): Promise<UnconfirmedPayment | undefined> =>
  (await unconfirmedPayments.list()).find((attempt) => attempt.requestId === requestId);

/**
 * Returns the coupons (in yuan) that the order reserves until it is paid or closed. This is 0 for payments by coupons
 * only, which take them at once.
 */
export const reservedCouponsOf = ({ info: { payment } }: UnconfirmedPayment): number =>
  'couponAmount' in payment ? (payment.couponAmount ?? 0) : 0;

/**
 * Returns whether Alipay or WeChat was never opened for this payment, or the user gave it up. Always false for payments
 * by coupons only.
 *
 * Probably nobody is paying such a payment, but WeChat's payment page stays open and may still take the money.
 */
export const isUnopenedOrGivenUp = ({ info: { payment, stage } }: UnconfirmedPayment): boolean =>
  !usesOnlyCoupons(payment) && stage !== 'open' && stage !== 'user says paid';

/**
 * Runs one change to the payments at a time. So each new payment sees those that were sent before, and a payment that
 * was given up can't be sent any more.
 */
export const withPaymentLock = createSerialQueue();

/** Changes a stored payment. Does nothing if the payment was removed in the meantime. */
export const updateStoredPayment = (attempt: UnconfirmedPayment, changes: Partial<PaymentInfo>): Promise<void> =>
  withPaymentLock(async () => {
    const present = await findStoredPayment(attempt);
    if (present) await unconfirmedPayments.save({ ...present, info: { ...present.info, ...changes } });
  });

/** Creates a payment with a request id of its own. It isn't stored or sent yet. */
export const createUnsentPayment = (
  payment: CounterPayment,
  details: ShopDetails & Pick<PaymentInfo, 'ordersBefore'> = {},
): UnconfirmedPayment => createUnconfirmedRequest({ payment, stage: 'sent', ...details }, `offline_${payment.kind}`);

/**
 * Request ids of payments that the app is sending, or is about to open Alipay or WeChat for. An id is listed twice if
 * the payment is being sent twice.
 */
const sendingIds: string[] = [];

/**
 * Stores the payment, and marks it as being sent until `unmarkAsSending` is called. Call this each time before the
 * payment is sent.
 */
export async function saveAsSending(attempt: UnconfirmedPayment): Promise<UnconfirmedPayment> {
  sendingIds.push(attempt.requestId);
  const known = await findStoredPayment(attempt);
  const leaving = known ? { ...known, sentAt: Date.now() } : attempt;
  await unconfirmedPayments.save(leaving);
  return leaving;
}

export const unmarkAsSending = ({ requestId }: UnconfirmedPayment): void =>
  void sendingIds.splice(sendingIds.indexOf(requestId), 1);

export const isBeingSent = ({ requestId }: UnconfirmedPayment): boolean => sendingIds.includes(requestId);
