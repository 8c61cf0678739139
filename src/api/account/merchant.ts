import type { Flag, Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** A list of image URLs, or the same list as JSON text. */
type Photos = string[] | string;

/** The signed-in merchant and their shop. All amounts are in yuan. */
export interface MerchantAccount {
  merchant_id: Id;
  store_name?: string;
  store_avatar?: string;
  store_address?: string;
  store_category_id?: number;
  store_certificates?: { name: string; url: string }[] | string;
  storefront_photos?: Photos;
  interior_photos?: Photos;
  cashier_photos?: Photos;
  contact_phone?: string;
  is_open?: Flag;
  level_rating?: Numeric;
  comment_total?: Numeric;
  deposit_amount?: Numeric;
  /** Whether a printed QR code for payments is assigned to the shop. */
  offline_static_pay_plate_bound?: Flag;
  offline_static_pay_plate_pay_url?: string;
  offline_static_pay_platePayUrl?: string;
  offline_static_pay_plate_serial_no?: string;
  /** Empty until the payment provider has approved the merchant. */
  lianlian_sub_mchid?: string;
  lianlianSubMchid?: string;
  /** Coupons are only disabled if this is `false`. A missing value means that they are enabled. */
  universal_exchange_coupon_enabled?: boolean;
  tax_free_enabled?: Flag;
  tax_free_end_at?: string;
  /** The balance that the merchant can withdraw. */
  coupon_balance?: Numeric;
  /** The total of all coupon payments. */
  flow_amount?: Numeric;
  /** The total of all payments through the payment provider. */
  point_balance?: Numeric;
  /** The total of all payments. */
  order_sales_total?: Numeric;
}

export const merchantApi = (request: Request) => ({
  getBuzMerchantStatus: () => request<{ isMerchant: Flag }>('/user/buz/merchant-status', { method: 'GET' }),

  getMerchantAccount: () => request<MerchantAccount>('/user/buz/merchant-account', { method: 'GET' }),

  syncMerchantAccountFromApplication: () =>
    request('/user/buz/merchant-account/sync-from-application', { method: 'POST' }),

  updateMerchantOpenStatus: (is_open: boolean) =>
    request('/user/buz/merchant-account/is-open', { method: 'PUT', data: { is_open } }),

  /** Sets whether customers can pay with coupons in this shop. */
  setUniversalExchangeCouponEnabled: ({ enabled }: { enabled: boolean }) =>
    request('/user/buz/universal-exchange-coupon-enabled', { method: 'POST', data: { enabled } }),

  postMerchantPayUrlLink: (link: object = {}) =>
    request('/user/buz/merchant-pay-url-link', { method: 'POST', data: link }),

  /** Returns a link that opens the shop in WeChat. */
  getShopWechatUrlLink: (query: { merchant_id: Id }) =>
    request<{ urlLink: string }>('/user/buz/public/shop-wechat-url-link', { method: 'GET', params: query }),
});
