import type { Rows } from '../core/ApiResult';
import type { Flag, Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** A counter payment as its consumer sees it. */
export interface OfflineOrder {
  id: string;
  orderNumber?: string;
  paymentOrderNo?: string;
  shopName: string;
  shopAddress?: string;
  cityName?: string;
  regionName?: string;
  /** "wechat", "alipay", "unionpay", "coupon" or "combined" */
  paymentMethod?: string;
  /** Yuan */
  amount: Numeric;
  /** Percent of the amount that comes back as dividends; 15 when absent. */
  profitRatio?: Numeric | null;
  /** How many of the 33 periods are paid out. */
  dividendPaidPeriods?: Numeric | null;
  isRefunded?: Flag;
  status: string;
  /** How many items; 1 when absent. */
  count?: number;
  createdAt: string;
  products?: { id: string; name: string; spec?: string; image?: string }[];
}

export const offlineOrdersApi = (request: Request) => ({
  /** All orders at once, the newest first. */
  getMyOfflineOrders: () =>
    request<Rows<OfflineOrder>>('/user/offline-orders', { method: 'GET', defaultData: { list: [] } }),

  /** The second proof that larger counter payments ask for. */
  sendOfflineCouponPaySms: () =>
    request<{ phone_masked?: string }>('/user/offline-pay/send-sms', {
      method: 'POST',
      data: {},
      hasNoVisibleEffect: true,
    }),

  /** A token by which the pay mini-program knows the signed-in user. */
  createMiniPayBridge: () =>
    request<{ bridge_token: string }>('/user/mini-pay-bridge/create', {
      method: 'POST',
      data: {},
      hasNoVisibleEffect: true,
    }),
});
