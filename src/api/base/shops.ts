import type { ApiResult } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export interface ShopQuery {
  latitude?: number | null;
  longitude?: number | null;
  /** The id of a shop category. */
  plateKey?: Id;
  cityId?: number | null;
  areaId?: number | null;
  sort?: 'distance' | 'default';
  maxDistanceKm?: number;
  limit?: number;
  offset?: number;
}

export interface ShopRow {
  id?: Id;
  merchant_id?: Id;
  name: string;
  rating?: Numeric | null;
  distance_km?: Numeric | null;
  sales?: Numeric | null;
  image?: string;
  address?: string;
  isGold?: Flag;
  primary_category_id?: Id;
  subCategoryIds?: number[];
  /** The percentage of a payment that the customer receives as points. */
  offline_profit_ratio?: Numeric | null;
  /** This field and `area_name` are only set in search results. */
  city_name?: string;
  area_name?: string;
}

export interface StoreCertificate {
  name: string;
  /** Missing if the shop hasn't uploaded the certificate. */
  url?: string | null;
}

export interface ShopDetail {
  /** The user id of the shop's owner. The same id is used in the chat. */
  owner_uuid?: string;
  contact_phone?: string;
  store_certificates?: StoreCertificate[];
  store_address?: string;
  store_latitude?: Numeric;
  store_longitude?: Numeric;
  storefront_photos?: string[];
  interior_photos?: string[];
  cashier_photos?: string[];
  offline_profit_ratio?: Numeric;
  sales?: Numeric;
}

/** The name and images of a shop, as the chat list shows them. */
export interface MerchantInfo {
  store_name: string;
  store_avatar: string | null;
  store_home_image: string | null;
}

export interface ShopSubcategory {
  id?: Id;
  key?: Id;
  label: string;
}

const MAX_OWNERS = 50;

export const shopsApi = (request: Request) => ({
  getShopSubcategories: ({ shop_category_id }: { shop_category_id: Id }) =>
    request<ShopSubcategory[]>('/api/public/shop-subcategories', {
      method: 'GET',
      defaultData: [],
      params: { shop_category_id },
    }),

  getNearbyShops: (query: ShopQuery) =>
    request<ShopRow[]>('/api/public/shops/nearby', { method: 'GET', defaultData: [], params: query }),

  searchShops: ({ plateKey, cityId, areaId, sort, maxDistanceKm, ...query }: ShopQuery & { keyword?: string }) =>
    request<ShopRow[]>('/api/public/shops/search', {
      method: 'GET',
      defaultData: [],
      params: {
        ...query,
        plateKey: plateKey === '' ? undefined : plateKey,
        cityId: positiveIdOrUndefined(cityId),
        areaId: positiveIdOrUndefined(areaId),
        sort: sort || undefined,
        maxDistanceKm: Number.isFinite(maxDistanceKm) ? maxDistanceKm : undefined,
      },
    }),

  getShopDetail: (id: Id) => request<ShopDetail>(`/api/public/shops/${pathSegment(id)}`, { method: 'GET' }),

  /** Finds shops by the user ids of their owners. Only uses the first 50 ids. */
  getMerchantInfoByOwnerUuids: async (owners: string[]): Promise<ApiResult<Record<string, MerchantInfo>>> => {
    const uuids = [...new Set(owners)].slice(0, MAX_OWNERS).filter(Boolean).join(',');
    return uuids
      ? request('/api/public/shops/merchant-info-by-owner-uuids', { method: 'GET', params: { uuids } })
      : { success: true, message: 'ok', data: {} };
  },
});

/** The app may store 0 for a missing id. The server would find no shops for it, so leave it out. */
const positiveIdOrUndefined = (id: unknown) => (Number.isFinite(id) && Number(id) > 0 ? id : undefined);
