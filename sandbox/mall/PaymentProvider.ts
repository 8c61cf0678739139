import type { LianlianCreatedPayment, LianlianOrder } from '../../src/api/base/lianlian';
import { formatDateTime } from '../core/dates';

export interface ProviderOrder {
  txn_seqno: string;
  platform_txno: string;
  order_amount: number;
  txn_status: 'WAIT' | 'TRADE_SUCCESS' | 'CLOSED';
  openedAt: Date;
  paidAt?: Date;
  order_info?: string;
  /** Details of the order, which the app sent with the payment as JSON. */
  extend_info?: string;
}

/** The payment provider, which collects payments through Alipay. Each order number works only once. */
export class PaymentProvider {
  readonly orders: ProviderOrder[] = [];
  private readonly paidListeners: ((order: ProviderOrder) => void)[] = [];

  findOrder = (txn_seqno: unknown) => this.orders.find((order) => order.txn_seqno === txn_seqno);

  createPayment(
    draft: Pick<ProviderOrder, 'txn_seqno' | 'order_amount' | 'order_info' | 'extend_info'>,
  ): LianlianCreatedPayment {
    const { txn_seqno, order_amount, order_info, extend_info } = draft;
    if (this.findOrder(txn_seqno)) return { ret_code: '1001', ret_msg: '商户订单号重复' };
    if (!(order_amount > 0)) return { ret_code: '1002', ret_msg: '订单金额错误' };
    const openedAt = new Date();
    const platform_txno = `${digitsOf(openedAt)}${1000 + this.orders.length}`;
    const order = { txn_seqno, order_amount, order_info, extend_info, platform_txno, openedAt };
    this.orders.push({ ...order, txn_status: 'WAIT' });
    const link = `https://qr.alipay.example/${txn_seqno}`;
    // The provider sends the payment link in one of three forms: the app must read each.
    const linkFields = [{ payload: link }, { payload: JSON.stringify({ orderStr: link }) }, { token: link }];
    const linkField = linkFields[(this.orders.length - 1) % linkFields.length];
    return { ret_code: '0000', txn_seqno, platform_txno, order_amount, ...linkField };
  }

  pay(order: ProviderOrder): void {
    if (order.txn_status !== 'WAIT') return;
    order.txn_status = 'TRADE_SUCCESS';
    order.paidAt = new Date();
    for (const listener of this.paidListeners) listener(order);
  }

  /** Sets the status "CLOSED", even for paid orders. */
  close(order: ProviderOrder): void {
    order.txn_status = 'CLOSED';
  }

  onPaid(listener: (order: ProviderOrder) => void): void {
    this.paidListeners.push(listener);
  }
}

const digitsOf = (at: Date) => formatDateTime(at).replace(/\D/g, '');

export const toLianlianOrder = ({
  txn_seqno,
  platform_txno,
  order_amount,
  txn_status,
  paidAt,
}: ProviderOrder): LianlianOrder => ({
  ret_code: '0000',
  txn_seqno,
  platform_txno,
  order_amount,
  txn_status,
  success_time: paidAt && digitsOf(paidAt),
});
