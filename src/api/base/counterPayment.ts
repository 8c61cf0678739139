import { optionalText, trimmed, type Id, type Numeric } from '../core/fields';
import type { Request } from '../core/request';
import { generateRequestId } from '../core/requestId';

/** The merchant to whom a scanned QR code belongs. */
export interface PayMerchant {
  merchant_id: Id;
  owner_uuid?: string;
  store_name?: string;
  store_avatar?: string;
  /** Coupons are only disabled if this is `false`. A missing value means that they are enabled. */
  universal_exchange_coupon_enabled?: boolean;
  /** Payments are only impossible if this is `false`. A missing value means that they are possible. */
  cashier_pay_allowed?: boolean;
  cashier_block_message?: string;
}

/** A payment through WeChat or Alipay. All amounts are in yuan. */
interface ChannelPayment {
  /** The token from the merchant's QR code. */
  share: string;
  amount: number;
  payChannel: string;
  /**
   * Identifies the payment. Use the same id again when you repeat a request, so that the server doesn't charge the user
   * twice. If it is missing, a new id is created.
   */
  requestId?: string;
  smsCode?: string | null;
}

export interface OfflinePayment {
  order_no: string;
  /** The response of the payment provider, which contains the data to open WeChat or Alipay. */
  lianlian?: unknown;
}

export interface OfflinePayStatus {
  /** "success", "paid", "refunded", "closed" or "failed". The server may also send other values. */
  payment_status?: string;
  /** 1: paid, 3: closed. The server may also send other values. */
  status?: Numeric;
}

export const counterPaymentApi = (request: Request) => ({
  getMerchantPayQrUrl: (merchant_id: Id) =>
    request<{ url: string }>('/api/public/pay/qr-url', { method: 'POST', data: { merchant_id }, isReadOnly: true }),

  getPayMerchantByShare: (share: string) =>
    request<PayMerchant>('/api/public/pay/merchant-by-share', { method: 'POST', data: { share }, isReadOnly: true }),

  /** Pays the whole amount with the customer's coupons. */
  payOfflineWithCoupon: (share: string, amount: number, requestId?: string, smsCode?: string | null) =>
    request<OfflinePayment>('/api/pay/offline/coupon', {
      method: 'POST',
      data: { share: trimmed(share), amount, ...createProofFields('offline_coupon', requestId, smsCode) },
    }),

  /** Pays the whole amount through WeChat or Alipay. */
  payOfflineAggregate: ({ share, amount, payChannel, requestId, smsCode }: ChannelPayment) =>
    request<OfflinePayment>('/api/pay/offline/aggregate', {
      method: 'POST',
      data: {
        share: trimmed(share),
        amount,
        pay_channel: payChannel,
        ...createProofFields('offline_aggregate', requestId, smsCode),
      },
    }),

  /** Pays `couponAmount` with coupons, and the rest through WeChat or Alipay. */
  payOfflineCombined: ({
    share,
    amount,
    couponAmount,
    payChannel,
    requestId,
    smsCode,
  }: ChannelPayment & { couponAmount: number }) =>
    request<OfflinePayment>('/api/pay/offline/combined', {
      method: 'POST',
      data: {
        share: trimmed(share),
        amount,
        coupon_amount: couponAmount,
        pay_channel: payChannel,
        ...createProofFields('offline_combined', requestId, smsCode),
      },
    }),

  getOfflinePayStatus: (orderNo: string) =>
    request<OfflinePayStatus>('/api/pay/offline/status', { method: 'GET', params: { order_no: trimmed(orderNo) } }),

  closeOfflinePayTimeout: (orderNo: string, reason?: string, force?: boolean) =>
    request('/api/pay/offline/timeout-close', {
      method: 'POST',
      data: { order_no: trimmed(orderNo), reason: reason || 'client_timeout_close', force: force || undefined },
    }),
});

const createProofFields = (purpose: string, requestId?: string, smsCode?: string | null) => ({
  request_id: optionalText(requestId) ?? generateRequestId(purpose),
  sms_code: optionalText(smsCode),
});
