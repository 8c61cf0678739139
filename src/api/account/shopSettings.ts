import type { Rows } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** The data of a shop page that the merchant can change. Staff review each change. */
export interface ShopSettingsPayload {
  store_avatar: string | null;
  store_cover_image: string | null;
  business_hours: string | null;
  description: string | null;
  announcement: string | null;
  support_pickup: boolean;
  /** In yuan. */
  min_order_amount: number;
  delivery_radius_km: number;
}

export interface ShopSettings extends Omit<
  ShopSettingsPayload,
  'support_pickup' | 'min_order_amount' | 'delivery_radius_km'
> {
  support_pickup: Flag;
  /** Missing until the merchant has set it. */
  min_order_amount?: Numeric | null;
  delivery_radius_km?: Numeric | null;
  /** The percentage of a payment that the customer receives as points. */
  offline_profit_ratio?: Numeric | null;
  offline_profit_change_count_this_year?: Numeric;
}

export interface MerchantInfoChange {
  store_name: string | null;
  contact_phone: string | null;
  store_address: string | null;
  latitude?: number | null;
  longitude?: number | null;
}

export interface ShopMenuItem {
  id: Id;
  name: string;
}

/** Whether an earlier change is still waiting for review. */
interface ReviewStatus {
  hasPending: Flag;
}

/** The loudspeaker that announces payments at the counter. */
export interface CloudSpeakerSettings {
  device_id: string;
  /** "low", "medium" or "high". */
  volume: string;
  /** "full", "success_only" or "mute". */
  broadcast_mode: string;
  repeat_count: number;
}

export const shopSettingsApi = (request: Request) => ({
  getShopSettings: () => request<ShopSettings>('/user/buz/shop-settings', { method: 'GET' }),

  submitShopSettingsApply: (settings: ShopSettingsPayload) =>
    request('/user/buz/shop-settings/apply', { method: 'POST', data: settings }),

  getShopSettingsApplyStatus: () => request<ReviewStatus>('/user/buz/shop-settings/apply/status', { method: 'GET' }),

  submitMerchantInfoChangeApply: (change: MerchantInfoChange) =>
    request('/user/buz/merchant-info-change/apply', { method: 'POST', data: change }),

  getMerchantInfoChangeApplyStatus: () =>
    request<ReviewStatus>('/user/buz/merchant-info-change/apply/status', { method: 'GET' }),

  getShopCustomMenu: () =>
    request<Rows<ShopMenuItem>>('/user/buz/shop-custom-menu', { method: 'GET', defaultData: { list: [] } }),

  submitShopCustomMenuApply: (menu: { menu_items: ShopMenuItem[] }) =>
    request('/user/buz/shop-custom-menu/apply', { method: 'POST', data: menu }),

  getShopCustomMenuApplyStatus: () =>
    request<ReviewStatus & { lastRejected?: { menu_items: ShopMenuItem[] } }>(
      '/user/buz/shop-custom-menu/apply/status',
      { method: 'GET' },
    ),

  /** Returns the menu of any shop, as its customers see it. */
  getShopCustomMenuByMerchant: (merchantId: Id) =>
    request<Rows<ShopMenuItem>>(`/user/buz/public/shop/${pathSegment(merchantId)}/custom-menu`, {
      method: 'GET',
      defaultData: { list: [] },
    }),

  /** Submits a new percentage for review: the part of each payment that customers receive as points. */
  submitOfflineProfitRatioApply: (offline_profit_ratio: number) =>
    request('/user/buz/offline-profit-ratio/apply', { method: 'POST', data: { offline_profit_ratio } }),

  getOfflineProfitRatioApplyStatus: () =>
    request<ReviewStatus>('/user/buz/offline-profit-ratio/apply/status', { method: 'GET' }),

  /** Returns null if the shop has no speaker. */
  getCloudSpeakerSettings: () =>
    request<CloudSpeakerSettings | null>('/user/buz/cloud-speaker-settings', { method: 'GET' }),

  saveCloudSpeakerSettings: (settings: CloudSpeakerSettings) =>
    request('/user/buz/cloud-speaker-settings', { method: 'POST', data: settings }),
});
