import type { LianlianCreatedPayment, LianlianOrder } from '../../src/api/base/lianlian';
import { localTime } from '../core/localTime';

export interface ProviderOrder {
  txn_seqno: string;
  platform_txno: string;
  order_amount: number;
  txn_status: 'WAIT' | 'TRADE_SUCCESS' | 'CLOSED';
  openedAt: Date;
  paidAt?: Date;
  order_info?: string;
  /** What the phone has told of the order that is paid. */
  extend_info?: string;
}

/** Takes the money in Alipay: one order for each number. */
export class PaymentProvider {
  readonly orders: ProviderOrder[] = [];
  private readonly paidListeners: ((order: ProviderOrder) => void)[] = [];

  numbered = (txn_seqno: unknown) => this.orders.find((order) => order.txn_seqno === txn_seqno);

  open(
    draft: Pick<ProviderOrder, 'txn_seqno' | 'order_amount' | 'order_info' | 'extend_info'>,
  ): LianlianCreatedPayment {
    const { txn_seqno, order_amount, order_info, extend_info } = draft;
    if (this.numbered(txn_seqno)) return { ret_code: '1001', ret_msg: '商户订单号重复' };
    if (!(order_amount > 0)) return { ret_code: '1002', ret_msg: '订单金额错误' };
    const openedAt = new Date();
    const platform_txno = `${digitsOf(openedAt)}${1000 + this.orders.length}`;
    const order = { txn_seqno, order_amount, order_info, extend_info, platform_txno, openedAt };
    this.orders.push({ ...order, txn_status: 'WAIT' });
    const link = `https://qr.alipay.example/${txn_seqno}`;
    // The link comes in one of three ways.
    const ways = [{ payload: link }, { payload: JSON.stringify({ orderStr: link }) }, { token: link }];
    const way = ways[(this.orders.length - 1) % ways.length];
    return { ret_code: '0000', txn_seqno, platform_txno, order_amount, ...way };
  }

  pay(order: ProviderOrder): void {
    if (order.txn_status !== 'WAIT') return;
    order.txn_status = 'TRADE_SUCCESS';
    order.paidAt = new Date();
    for (const listener of this.paidListeners) listener(order);
  }

  /** Also what is paid reads "CLOSED" from then on. */
  close(order: ProviderOrder): void {
    order.txn_status = 'CLOSED';
  }

  onPaid(listener: (order: ProviderOrder) => void): void {
    this.paidListeners.push(listener);
  }
}

const digitsOf = (at: Date) => localTime(at).replace(/\D/g, '');

export const answerOf = ({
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
