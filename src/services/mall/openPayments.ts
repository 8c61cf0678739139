import type { LianlianAnswer, LianlianOrder } from '../../api/base/lianlian';
import type { Id } from '../../api/core/fields';
import type { MallOrderDraft } from '../../api/mall/merchantMall';
import { createUnconfirmedStore, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import type { Accepted } from '../payment/outsidePayment';
import type { TerminalPurchase } from './terminalPurchase';

interface Purchased extends Accepted {
  orderNumber: string;
  purchase: TerminalPurchase;
  /** In yuan, to the cent. */
  total: number;
}

export interface MallAlipayPayment extends Purchased {
  way: 'alipay';
  payer: Id;
  /** What the mall is to write down once the money is there. */
  order: MallOrderDraft;
  /** Opens Alipay on this payment, as often as it takes. */
  link: string;
  created: LianlianAnswer;
  /** Stands once the provider has called it paid; it may call it closed afterwards. */
  paid?: LianlianOrder;
  /** When the mall was last asked to write the order, unless it has refused. */
  orderSentAt?: number;
}

/** The mini-program makes the order; the app looks for it. */
export interface MallWechatPayment extends Purchased {
  way: 'wechat';
  /** The ids of the orders that were there before. Where the mall told none, only an order that WeChat names is this one. */
  ordersBefore?: string[];
  /** The number of the order that was paid, as WeChat tells it. */
  paidOrder?: string;
}

export type MallPayment = Unconfirmed<MallAlipayPayment | MallWechatPayment>;

/** What merchants have begun to pay in the mall, until its order stands or nothing was paid. It survives a restart. */
export const openPayments = createUnconfirmedStore<MallPayment['thing']>('@mall:payments');

/** As it stands now: another window may know more of it, or that it is over. */
export const presentOf = async <Payment extends MallPayment>({ requestId }: Payment): Promise<Payment | undefined> =>
  (await openPayments.list()).find((open) => open.requestId === requestId) as Payment | undefined;
