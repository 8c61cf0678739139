import { readId, type Id } from '../../api/core/fields';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { createUnconfirmedRequest, createUnconfirmedStore, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import type { TrackedPayment } from './paymentTracker';

/** A payment that the customer makes by scanning a shop's payment code. All amounts are in yuan. */
export type CounterPayment = {
  /** The token in the shop's payment code. A shop may have several codes. */
  share: string;
  /**
   * Used only on the phone, never sent to the server. Missing in payments that older versions of the app have stored.
   */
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

/**
 * How each kind of payment is processed:
 * - `by coupons`: the request itself takes the coupons
 * - `ordered first` (Alipay): the request creates an order, then Alipay opens. Without an order number it never opens
 * - `ordered there` (WeChat): no request is sent. WeChat opens, creates the order and takes the money
 */
const PAYMENT_FLOWS: Record<CounterPayment['kind'], 'by coupons' | 'ordered first' | 'ordered there'> = {
  coupon: 'by coupons',
  combined: 'ordered first',
  aggregate: 'ordered first',
  wechat: 'ordered there',
};

export const usesOnlyCoupons = ({ kind }: CounterPayment) => PAYMENT_FLOWS[kind] === 'by coupons';
export const usesAlipay = ({ kind }: CounterPayment) => PAYMENT_FLOWS[kind] === 'ordered first';
export const usesWechat = ({ kind }: CounterPayment) => PAYMENT_FLOWS[kind] === 'ordered there';

export const DEFAULT_SHOP_NAME = '商家';

/**
 * What the app knows of a payment:
 * - `sent`: sending has begun, and the result is unknown. Alipay or WeChat isn't open yet, so nothing can be paid there
 * - `open`: Alipay or WeChat was opened for this payment
 * - `said paid`: the user says that they have paid there
 * - `given up`: the user says that they haven't paid, or Alipay or WeChat was never opened, or the order was closed
 */
type Stage = 'sent' | 'open' | 'said paid' | 'given up';

interface Begun extends TrackedPayment {
  payment: CounterPayment;
  stage: Stage;
  /** The shop's name, by which the payment's order is found in the list of orders. */
  shop?: string;
  /** Missing until the server or WeChat has reported the number. */
  orderNo?: string;
  /**
   * The order numbers that existed before the payment was sent. Only a newer order can belong to this payment. Missing
   * if the list didn't load in time, and for payments by Alipay alone, which don't need it.
   */
  ordersBefore?: string[];
}

export type BegunPayment = Unconfirmed<Begun>;

/** Payments at shops whose result the user hasn't read yet. They are stored on the phone. */
export const begunPayments = createUnconfirmedStore<Begun>('@pay:unsettled');

/** Returns whether two payments go to the same shop, even if the customer scanned two different codes. */
export function isSamePayee(one: Payee, other: Payee): boolean {
  const merchantId = readId(one.merchantId);
  return one.share === other.share || (Boolean(merchantId) && merchantId === readId(other.merchantId));
}

export const findBegunPaymentsAt = async (payee: Payee): Promise<BegunPayment[]> =>
  (await begunPayments.list()).filter(({ thing }) => isSamePayee(thing.payment, payee));

/**
 * Returns the payment as it is stored now, or undefined if it was removed, for example because the user has read the
 * result.
 */
export const findStoredPayment = async ({ requestId }: BegunPayment): Promise<BegunPayment | undefined> =>
  (await begunPayments.list()).find((begun) => begun.requestId === requestId);

/**
 * Returns the coupons (in yuan) that the order reserves until it is paid or closed. This is 0 for payments by coupons
 * only, which take them at once.
 */
export const reservedCouponsOf = ({ thing: { payment } }: BegunPayment): number =>
  'couponAmount' in payment ? (payment.couponAmount ?? 0) : 0;

/**
 * Returns whether Alipay or WeChat was never opened for this payment, or the user gave it up. Always false for payments
 * by coupons only.
 *
 * Probably nobody is paying such a payment, but WeChat's payment page stays open and may still take the money.
 */
export const isUnopenedOrGivenUp = ({ thing: { payment, stage } }: BegunPayment): boolean =>
  !usesOnlyCoupons(payment) && stage !== 'open' && stage !== 'said paid';

/**
 * Runs one change to the payments at a time. So each new payment sees those that were sent before, and a payment that
 * was given up can't be sent any more.
 */
export const withPaymentLock = createSerialQueue();

/** Changes a stored payment. Does nothing if the payment was removed in the meantime. */
export const updateStoredPayment = (begun: BegunPayment, changes: Partial<Begun>): Promise<void> =>
  withPaymentLock(async () => {
    const present = await findStoredPayment(begun);
    if (present) await begunPayments.save({ ...present, thing: { ...present.thing, ...changes } });
  });

/** Creates a payment with a request id of its own. It isn't stored or sent yet. */
export const createUnsentPayment = (
  payment: CounterPayment,
  details: Pick<Begun, 'shop' | 'ordersBefore'> = {},
): BegunPayment => createUnconfirmedRequest({ payment, stage: 'sent', ...details }, `offline_${payment.kind}`);

/**
 * Request ids of payments that the app is sending, or is about to open Alipay or WeChat for. An id is listed twice if
 * the payment is being sent twice.
 */
const sendingIds: string[] = [];

/** Stores the payment, and marks it as being sent until `unmarkAsSending` is called. Call this before each attempt. */
export async function saveAsSending(begun: BegunPayment): Promise<BegunPayment> {
  sendingIds.push(begun.requestId);
  const known = await findStoredPayment(begun);
  const leaving = known ? { ...known, sentAt: Date.now() } : begun;
  await begunPayments.save(leaving);
  return leaving;
}

export const unmarkAsSending = ({ requestId }: BegunPayment): void =>
  void sendingIds.splice(sendingIds.indexOf(requestId), 1);

export const isBeingSent = ({ requestId }: BegunPayment): boolean => sendingIds.includes(requestId);
