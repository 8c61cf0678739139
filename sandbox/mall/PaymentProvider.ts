import type { LianlianCreatedPayment, LianlianOrder } from '../../src/api/base/lianlian';
import { localTime } from '../core/localTime';

export interface ProviderOrder {
  txn_seqno: string;
  platform_txno: string;
  order_amount: number;
  txn_status: 'WAIT' | 'TRADE_SUCCESS' | 'CLOSED';
  success_time?: string;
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
    const platform_txno = `${localTime(new Date()).replace(/\D/g, '')}${1000 + this.orders.length}`;
    this.orders.push({ txn_seqno, order_amount, order_info, extend_info, platform_txno, txn_status: 'WAIT' });
    const link = `https://qr.alipay.example/${txn_seqno}`;
    // The link comes in one of three ways.
    const ways = [{ payload: link }, { payload: JSON.stringify({ orderStr: link }) }, { token: link }];
    const way = ways[(this.orders.length - 1) % ways.length];
    return { ret_code: '0000', txn_seqno, platform_txno, order_amount, ...way };
  }

  pay(order: ProviderOrder): void {
    if (order.txn_status !== 'WAIT') return;
    order.txn_status = 'TRADE_SUCCESS';
    order.success_time = localTime(new Date()).replace(/\D/g, '');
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

export const answerOf = ({ order_info: _info, extend_info: _more, ...order }: ProviderOrder): LianlianOrder => ({
  ret_code: '0000',
  ...order,
});
