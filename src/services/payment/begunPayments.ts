import { isStillRunning, THIS_RUN } from '../../platform/device/runs';
import { begin, mayStillCome, unsettledThings, type Unsettled } from '../settle/unsettled';
import { isRecent } from './outsidePayment';

/** What a consumer pays at a counter. Amounts in yuan. */
export type CounterPayment = {
  /** The token of the merchant's collection code. */
  share: string;
  amount: number;
} & (
  | { kind: 'coupon' }
  /** `couponAmount` from coupons, the rest through Alipay */
  | { kind: 'combined'; couponAmount: number }
  /** The whole amount through Alipay */
  | { kind: 'aggregate' }
  /** The mini-program in WeChat makes this one, also with coupons; the platform hears of it from there. */
  | { kind: 'wechat'; couponAmount?: number }
);

/** What a shop without a name is called. */
export const NAMELESS_SHOP = '商家';

interface Begun {
  payment: CounterPayment;
  /** The shop's name, by which its orders are known. */
  shop?: string;
  /** The platform's number for it, as soon as anybody has told it. */
  orderNo?: string;
  /** The order stands, but Alipay was never opened for it. */
  isHeld?: boolean;
  /** Its order is being closed: the same payment is another one from now on. */
  isGivenUp?: boolean;
  /** The numbers of the newest orders as they were before it left; missing when nobody told them in time. */
  ordersBefore?: string[];
  /** The run of the app that sent it last. */
  run?: string;
}

export type BegunPayment = Unsettled<Begun>;

/** What was begun at counters, until people have read how it ended. */
export const begunPayments = unsettledThings<Begun>('@pay:unsettled');

export const begunAt = async (share: string): Promise<BegunPayment[]> =>
  (await begunPayments.list()).filter(({ thing }) => thing.payment.share === share);

/** The platform recognises the second one, and takes its money once; only WeChat makes another order each time. */
export const isSamePayment = (open: BegunPayment, payment: CounterPayment): boolean => {
  const { payment: earlier, orderNo, isGivenUp } = open.thing;
  const isOver = isGivenUp || (earlier.kind === 'coupon' && orderNo !== undefined);
  return payment.kind !== 'wechat' && !isOver && isRecent(open) && JSON.stringify(earlier) === JSON.stringify(payment);
};

/** The payment that this one repeats, or a new one. */
export const beginPayment = async (
  payment: CounterPayment,
  about: Pick<Begun, 'shop' | 'ordersBefore'> = {},
): Promise<BegunPayment> => {
  const earlier = (await begunAt(payment.share)).find((open) => isSamePayment(open, payment));
  const begun = earlier ?? begin({ payment, ...about }, `offline_${payment.kind}`);
  return { ...begun, thing: { ...begun.thing, run: THIS_RUN }, sentAt: Date.now() };
};

/** What an order for this payment sets aside until it is paid or closed. */
export const couponsOf = ({ thing: { payment } }: BegunPayment): number =>
  'couponAmount' in payment ? (payment.couponAmount ?? 0) : 0;

/** Its answer was lost. Sent again it is the same payment, with the coupons that it may have taken already. */
export const mustStayOnOffer = (open: BegunPayment): boolean =>
  isSamePayment(open, open.thing.payment) &&
  (isUnopened(open) ? couponsOf(open) > 0 : open.thing.payment.kind === 'coupon');

/** An order that Alipay was never opened for: nobody can pay it, and it holds its coupons. */
export const isUnopened = ({ thing: { payment, orderNo, isHeld } }: BegunPayment): boolean =>
  (!orderNo || isHeld === true) && (payment.kind === 'combined' || payment.kind === 'aggregate');

/** What this run of the app is about to open Alipay with. */
const inHand = new Set<string>();

export async function keepInHand<T>({ requestId }: BegunPayment, work: () => Promise<T>): Promise<T> {
  inHand.add(requestId);
  try {
    return await work();
  } finally {
    inHand.delete(requestId);
  }
}

/** Somebody waits for its answer, here or in another window, and opens Alipay with it. */
export const isInHand = async (begun: BegunPayment): Promise<boolean> => {
  const { run = THIS_RUN } = begun.thing;
  return run === THIS_RUN ? inHand.has(begun.requestId) : mayStillCome(begun) && isStillRunning(run);
};
