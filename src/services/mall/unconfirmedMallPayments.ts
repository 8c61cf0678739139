import type { LianlianAnswer, LianlianOrder } from '../../api/base/lianlian';
import type { Id } from '../../api/core/fields';
import type { MallOrderDraft } from '../../api/mall/merchantMall';
import { createUnconfirmedStore, type Unconfirmed } from '../exactlyOnce/unconfirmed';
import type { TrackedPayment } from '../payment/paymentTracker';
import type { TerminalPurchase } from './terminalPurchase';

interface PaymentBase extends TrackedPayment {
  orderNumber: string;
  purchase: TerminalPurchase;
  /** In yuan, rounded to the cent. */
  total: number;
}

export interface MallAlipayPayment extends PaymentBase {
  way: 'alipay';
  payer: Id;
  /** The order to create in the mall once the payment has arrived. */
  order: MallOrderDraft;
  /** Opens the payment in Alipay. It can be used several times. */
  link: string;
  created: LianlianAnswer;
  /**
   * Payment details from the provider, stored when it first reports the payment as paid. Later, it may report the same
   * payment as closed.
   */
  paid?: LianlianOrder;
  /** When the order was last sent to the mall. Undefined before that, and after the mall has rejected it. */
  orderSentAt?: number;
}

/** A payment in the WeChat mini-program, which creates the order itself. */
export interface MallWechatPayment extends PaymentBase {
  way: 'wechat';
  /**
   * Ids of the orders that existed before the payment. Undefined if the mall refused to list them, perhaps because
   * there were none. Then only an order that WeChat names proves this payment.
   */
  ordersBefore?: string[];
  /** Number of the paid order, if WeChat has sent it. */
  paidOrder?: string;
}

export type MallPayment = Unconfirmed<MallAlipayPayment | MallWechatPayment>;

/**
 * Payments in the mall whose outcome is unknown, or whose order doesn't exist yet. They are stored on the phone and
 * survive a restart.
 */
export const unconfirmedMallPayments = createUnconfirmedStore<MallPayment['info']>('@mall:unconfirmed');
