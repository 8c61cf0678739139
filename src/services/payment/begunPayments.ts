import { isStillRunning, THIS_RUN } from '../../platform/device/runs';
import { begin, isRecent, mayStillCome, unsettledThings, type Unsettled } from '../settle/unsettled';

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
  /** Stands once another app was opened for that order: somebody may be paying it at this moment. */
  orderNo?: string;
  /** The numbers of the newest orders as they were before it left; missing when nobody told them. */
  ordersBefore?: string[];
  /** The run of the app that sent it last. */
  run?: string;
}

export type BegunPayment = Unsettled<Begun>;

/** What was begun at counters without a known end. */
export const begunPayments = unsettledThings<Begun>('@pay:unsettled');

export const begunAt = async (share: string): Promise<BegunPayment[]> =>
  (await begunPayments.list()).filter(({ thing }) => thing.payment.share === share);

/** The platform recognises the second one, and takes its money once; only WeChat makes another order each time. */
export const isSamePayment = (open: BegunPayment, payment: CounterPayment): boolean =>
  isRecent(open) &&
  JSON.stringify(open.thing.payment) === JSON.stringify(payment) &&
  !(payment.kind === 'wechat' && open.thing.orderNo);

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
export const mustStayOnOffer = ({ thing: { payment, orderNo } }: BegunPayment): boolean =>
  !orderNo && (payment.kind === 'coupon' || payment.kind === 'combined');

/** An order that Alipay was never opened for: nobody can pay it, and it holds its coupons. */
export const isUnopened = ({ thing: { payment, orderNo } }: BegunPayment): boolean =>
  !orderNo && (payment.kind === 'combined' || payment.kind === 'aggregate');

/** Another window waits for its answer, and opens Alipay with it. */
export const isAwaitedElsewhere = async (begun: BegunPayment): Promise<boolean> => {
  const { run = THIS_RUN } = begun.thing;
  return run !== THIS_RUN && mayStillCome(begun) && isStillRunning(run);
};
