import { apiService } from '../../api/ApiService';
import type { LianlianAnswer, LianlianOrder } from '../../api/base/lianlian';
import type { Id, Numeric } from '../../api/core/fields';

interface GoodsLine {
  goods_id: Id;
  goods_name: string;
  goods_category?: string | null;
  goods_quantity?: number | null;
  goods_price?: Numeric | null;
  goods_body?: string | null;
}

/** Builds the parts of an order for the payment provider. Each feature combines them into its own order. */
export const LianlianIpayCreateOrder = {
  payMethodWechatNative: (amount: Numeric) => ({ pay_type: 'WECHAT_NATIVE', amount }),

  payMethodAlipayNative: (amount: Numeric) => ({ pay_type: 'ALIPAY_NATIVE', amount }),

  payMethodAlipayApp: (amount: Numeric) => ({ pay_type: 'ALIPAY_APP', amount }),

  payeeMchOwn: (payee_uid: string, payee_amount: Numeric, payee_memo: string) => ({
    payee_uid,
    payee_accttype: 'MCHOWN',
    payee_type: 'MCH',
    payee_amount,
    payee_memo,
  }),

  goodsLine: ({ goods_id, goods_name, goods_category, goods_quantity, goods_price, goods_body }: GoodsLine) => ({
    goods_category: goods_category ?? 'default',
    goods_quantity: goods_quantity ?? 1,
    goods_price: goods_price ?? 0,
    goods_body: goods_body ?? goods_name,
    goods_id,
    goods_name,
  }),

  create: (order: object) => apiService.createLianlianIpayOrder(order),
};

export const isLianlianIpayCreateSuccess = (answer?: Partial<LianlianAnswer> | null): boolean =>
  String(answer?.ret_code ?? '') === '0000';

/** Unused: the app calls `apiService` directly. This only offers the request under the payment provider's own name. */
export const LianlianIpayOrderQuery = {
  query: (order: Parameters<typeof apiService.queryLianlianIpayOrder>[0]) => apiService.queryLianlianIpayOrder(order),
};

const PAID_STATUSES = [
  'PAID',
  'SUCCESS',
  'TRADE_SUCCESS',
  'TRADE_FINISHED',
  'FINISHED',
  'COMPLETE',
  'COMPLETED',
  'PAY_SUCCESS',
  'S',
];
const FAILED_STATUSES = [
  'CLOSED',
  'TRADE_CLOSE',
  'TRADE_CLOSED',
  'CANCELLED',
  'CANCEL',
  'FAIL',
  'FAILED',
  'PAY_FAIL',
  'REVOKED',
];

const normalizeStatus = (status: string) => status.toUpperCase().replace(/\s+/g, '_');

export const isLianlianIpayOrderQueryOk = isLianlianIpayCreateSuccess;

export const isLianlianIpayOrderPaid = (answer?: LianlianOrder | null): boolean =>
  isLianlianIpayOrderQueryOk(answer) &&
  PAID_STATUSES.includes(normalizeStatus(String(answer?.txn_status ?? '').trim()));

/**
 * Returns whether the status contains "REFUND". The status "closed" doesn't mean a refund: the app itself closes each
 * order after it was paid.
 */
export const isLianlianIpayOrderRefunded = (answer?: LianlianOrder | null): boolean =>
  isLianlianIpayOrderQueryOk(answer) && normalizeStatus(String(answer?.txn_status ?? '')).includes('REFUND');

/**
 * Returns whether the payment has failed. The status isn't trimmed here, only for paid orders. So " CLOSED" (with a
 * space) doesn't count as failed, and the payment stays open.
 */
export const isLianlianIpayTxnFailed = (answer?: LianlianOrder | null): boolean =>
  isLianlianIpayOrderQueryOk(answer) && FAILED_STATUSES.includes(normalizeStatus(String(answer?.txn_status ?? '')));
