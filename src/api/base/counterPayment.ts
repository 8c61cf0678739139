import { optionalText, trimmed, type Id, type Numeric } from '../core/fields';
import type { Request } from '../core/request';
import { generateRequestId } from '../core/requestId';

/** The merchant behind a scanned collection code. */
export interface PayMerchant {
  merchant_id: Id;
  owner_uuid?: string;
  store_name?: string;
  store_avatar?: string;
  /** Exactly false when the merchant takes no coupons. */
  universal_exchange_coupon_enabled?: boolean;
  /** Exactly false when the merchant can't be paid at all. */
  cashier_pay_allowed?: boolean;
  cashier_block_message?: string;
}

/** A payment through a channel such as "alipay". Amounts in yuan. */
interface ChannelPayment {
  /** The token of the merchant's collection code. */
  share: string;
  amount: number;
  payChannel: string;
  /** The same id again makes the platform recognise a repeat; a fresh one is made when it is left out. */
  requestId?: string;
  smsCode?: string | null;
}

export interface OfflinePayment {
  order_no: string;
  /** The payment provider's answer for the channel's part. */
  lianlian?: unknown;
}

export interface OfflinePayStatus {
  /** "success", "paid", "refunded", "closed", "failed" and others */
  payment_status?: string;
  /** 1 paid, 3 closed; others may come. */
  status?: Numeric;
}

export const counterPaymentApi = (request: Request) => ({
  getMerchantPayQrUrl: (merchant_id: Id) =>
    request<{ url: string }>('/api/public/pay/qr-url', { method: 'POST', data: { merchant_id }, isReadOnly: true }),

  getPayMerchantByShare: (share: string) =>
    request<PayMerchant>('/api/public/pay/merchant-by-share', { method: 'POST', data: { share }, isReadOnly: true }),

  /** Takes the whole amount from the consumer's coupons. */
  payOfflineWithCoupon: (share: string, amount: number, requestId?: string, smsCode?: string | null) =>
    request<OfflinePayment>('/api/pay/offline/coupon', {
      method: 'POST',
      data: { share: trimmed(share), amount, ...proof('offline_coupon', requestId, smsCode) },
    }),

  /** Takes the whole amount through the channel. */
  payOfflineAggregate: ({ share, amount, payChannel, requestId, smsCode }: ChannelPayment) =>
    request<OfflinePayment>('/api/pay/offline/aggregate', {
      method: 'POST',
      data: {
        share: trimmed(share),
        amount,
        pay_channel: payChannel,
        ...proof('offline_aggregate', requestId, smsCode),
      },
    }),

  /** Takes `couponAmount` from coupons and the rest through the channel. */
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
        ...proof('offline_combined', requestId, smsCode),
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

const proof = (purpose: string, requestId?: string, smsCode?: string | null) => ({
  request_id: optionalText(requestId) ?? generateRequestId(purpose),
  sms_code: optionalText(smsCode),
});
