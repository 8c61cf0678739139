import { THIS_RUN } from '../../platform/device/runs';
import { ageOf, begin, unsettledThings, type Unsettled } from '../settle/unsettled';
import type { Accepted } from './outsidePayment';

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

/**
 * Where a payment stands until people have read how it ended:
 * - `sent`: it has left; what Alipay is to take of it can't be paid before that is opened
 * - `open`: people have paid it, or can do so in the other app
 * - `given up`: its order is being closed
 */
type Stage = 'sent' | 'open' | 'given up';

interface Begun extends Accepted {
  payment: CounterPayment;
  stage: Stage;
  /** The shop's name, by which its orders are known. */
  shop?: string;
  /** The platform's number for it, as soon as anybody has told it. */
  orderNo?: string;
  /** When its answer was lost last: the app asks people to press for it once more. */
  lostAt?: number;
  /** People say that they have paid it. */
  isSaidPaid?: boolean;
  /** The numbers of the newest orders as they were before it left; missing when nobody told them in time. */
  ordersBefore?: string[];
  /** The run of the app that sent it last. */
  run?: string;
}

export type BegunPayment = Unsettled<Begun>;

/** What was begun at counters, until people have read how it ended. */
export const begunPayments = unsettledThings<Begun>('@pay:unsettled');

/** Notes what has been learnt of a payment, unless its end is known by now. */
export async function updatePayment({ requestId }: BegunPayment, news: Partial<Begun>): Promise<void> {
  const present = (await begunPayments.list()).find((begun) => begun.requestId === requestId);
  if (present) await begunPayments.keep({ ...present, thing: { ...present.thing, ...news } });
}

export const paymentsAt = async (share: string): Promise<BegunPayment[]> =>
  (await begunPayments.list()).filter(({ thing }) => thing.payment.share === share);

export const paymentOf = async (orderNo: string): Promise<BegunPayment | undefined> =>
  (await begunPayments.list()).find(({ thing }) => thing.orderNo === orderNo);

/** A payment of its own, which no other one is taken for. */
export const beginPayment = (payment: CounterPayment, about: Pick<Begun, 'shop' | 'ordersBefore'> = {}): BegunPayment =>
  begin({ payment, stage: payment.kind === 'wechat' ? 'open' : 'sent', ...about }, `offline_${payment.kind}`);

/** Notes that it leaves now, whether for the first time or once more, and may be paid whatever people have said of it. */
export async function noteLeaving(begun: BegunPayment): Promise<BegunPayment> {
  const isKnown = (await begunPayments.list()).some(({ requestId }) => requestId === begun.requestId);
  const thing = { ...begun.thing, isAccepted: undefined, run: THIS_RUN };
  const leaving = { ...begun, thing, sentAt: isKnown ? Date.now() : begun.begunAt };
  await begunPayments.keep(leaving);
  return leaving;
}

/** Whoever presses again so soon after a lost answer may mean the same payment. */
const SAME_PAYMENT_MS = 10 * 60 * 1000;

/**
 * Whether people could mean this one when they want to pay that. Sent again it is the same payment: the platform
 * recognises it, and takes its money once.
 */
export const mayBeMeant = (begun: BegunPayment, payment: CounterPayment): boolean =>
  // Earlier versions of the app have kept some under another word.
  !['open', 'given up'].includes(begun.thing.stage) &&
  ageOf(begun) < SAME_PAYMENT_MS &&
  JSON.stringify(begun.thing.payment) === JSON.stringify(payment);

/** What an order for this payment sets aside until it is paid or closed. */
export const couponsOf = ({ thing: { payment } }: BegunPayment): number =>
  'couponAmount' in payment ? (payment.couponAmount ?? 0) : 0;

/** Nobody can pay it: Alipay was never opened for its order, or never will be again. */
export const isUnpayable = ({ thing: { payment, stage } }: BegunPayment): boolean =>
  payment.kind !== 'coupon' && stage !== 'open';
