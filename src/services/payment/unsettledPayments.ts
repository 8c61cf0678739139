import { begin, isRecent, unsettledThings, type Unsettled } from '../settle/unsettled';

/** What a consumer pays at a counter through the platform. Amounts in yuan. */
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
);

/** The mini-program in WeChat makes this one; the platform hears of it from there. */
export interface WechatPayment {
  kind: 'wechat';
  share: string;
  amount: number;
}

/** What a shop without a name is called. */
export const NAMELESS_SHOP = '商家';

export type OpenPayment = Unsettled<{
  payment: CounterPayment | WechatPayment;
  /** Stands once another app was opened for that order: somebody may be paying it at this moment. */
  orderNo?: string;
  /** The numbers of the newest orders as they were before it left; missing when nobody told them. */
  ordersBefore?: string[];
}>;

const payments = unsettledThings<OpenPayment['thing']>('@pay:unsettled');

export const { keep: keepPayment, forget: forgetPayment } = payments;

/** What the signed-in user began to pay at this counter without learning how it ended. */
export const unsettledAt = async (share: string): Promise<OpenPayment[]> =>
  (await payments.list()).filter(({ thing }) => thing.payment.share === share);

export const isSamePayment = (open: OpenPayment, payment?: OpenPayment['thing']['payment']): boolean =>
  isRecent(open) && JSON.stringify(open.thing.payment) === JSON.stringify(payment);

/** The open payment that this one repeats, or a new one. */
export const beginPayment = async (
  payment: OpenPayment['thing']['payment'],
  ordersBefore?: string[],
): Promise<OpenPayment> => ({
  ...((await unsettledAt(payment.share)).find((open) => isSamePayment(open, payment)) ??
    begin({ payment, ordersBefore }, `offline_${payment.kind}`)),
  sentAt: Date.now(),
});

/** Another app is opened for this payment, and for the order with this number if there is one yet. */
export async function handPaymentOver(open: OpenPayment, orderNo?: string): Promise<OpenPayment> {
  const handedOver = { ...open, thing: { ...open.thing, orderNo } };
  await payments.keep(handedOver);
  return handedOver;
}

/** The user has learnt how this order ended. */
export async function settleOrder(orderNo: string): Promise<void> {
  for (const open of await payments.list()) {
    if (open.thing.orderNo === orderNo) await payments.forget(open);
  }
}
