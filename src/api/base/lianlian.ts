import type { Request } from '../core/request';

/** The response of the payment provider. "0000" means success. For all other codes, `ret_msg` contains the reason. */
export interface LianlianAnswer {
  ret_code: string;
  ret_msg?: string;
  txn_seqno?: string;
  platform_txno?: string;
  order_amount?: string | number;
}

export interface LianlianCreatedPayment extends LianlianAnswer {
  /** The data with which WeChat or Alipay is opened. */
  payload?: string;
  token?: string;
}

export interface LianlianOrder extends LianlianAnswer {
  txn_status?: string;
  success_time?: string;
}

interface OrderKey {
  mch_id: string;
  txn_seqno: string;
}

export const LIANLIAN_IPAY_CREATEPAY_API_PATH = '/api/pay/lianlian/ipay-createpay';
export const LIANLIAN_IPAY_ORDER_QUERY_API_PATH = '/api/pay/lianlian/ipay-orderquery';

export const lianlianApi = (request: Request) => ({
  createLianlianIpayOrder: (order: object) =>
    request<LianlianCreatedPayment>(LIANLIAN_IPAY_CREATEPAY_API_PATH, {
      method: 'POST',
      data: order,
    }),

  queryLianlianIpayOrder: (order: OrderKey) =>
    request<LianlianOrder>(LIANLIAN_IPAY_ORDER_QUERY_API_PATH, { method: 'POST', data: order, isReadOnly: true }),

  scheduleLianlianIpayCloseAfterPaid: (order: OrderKey & { platform_txno?: string }) =>
    request('/api/pay/lianlian/ipay-close', { method: 'POST', data: order }),
});
