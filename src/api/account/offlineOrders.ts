import type { Rows } from '../core/ApiResult';
import type { Flag, Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** A payment at the counter, as the customer sees it. */
export interface OfflineOrder {
  id: string;
  orderNumber?: string;
  paymentOrderNo?: string;
  shopName: string;
  shopAddress?: string;
  cityName?: string;
  regionName?: string;
  /** "wechat", "alipay", "unionpay", "coupon" or "combined". */
  paymentMethod?: string;
  /** In yuan. */
  amount: Numeric;
  /** The dividends are calculated from this percentage of the amount. If it is missing, it is 15. */
  profitRatio?: Numeric | null;
  /** The number of instalments that are paid out. There are 33 in total. */
  dividendPaidPeriods?: Numeric | null;
  isRefunded?: Flag;
  status: string;
  /** The number of products. 1 if it is missing. */
  count?: number;
  createdAt: string;
  products?: { id: string; name: string; spec?: string; image?: string }[];
}

export const offlineOrdersApi = (request: Request) => ({
  /** Returns all orders in one response, with the newest first. */
  getMyOfflineOrders: () =>
    request<Rows<OfflineOrder>>('/user/offline-orders', { method: 'GET', defaultData: { list: [] } }),

  /** Sends an SMS code, which the user must enter to confirm a large payment. */
  sendOfflineCouponPaySms: () =>
    request<{ phone_masked?: string }>('/user/offline-pay/send-sms', {
      method: 'POST',
      data: {},
      hasNoVisibleEffect: true,
    }),

  /** Returns a token that signs the user in to the payment mini-program. */
  createMiniPayBridge: () =>
    request<{ bridge_token: string }>('/user/mini-pay-bridge/create', {
      method: 'POST',
      data: {},
      hasNoVisibleEffect: true,
    }),
});
