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

/** A shop in a list. */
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
  /** Percent of a payment that becomes points. */
  offline_profit_ratio?: Numeric | null;
  /** Only in search results, as is `area_name`. */
  city_name?: string;
  area_name?: string;
}

export interface StoreCertificate {
  name: string;
  /** Nothing while the shop has not uploaded it. */
  url?: string | null;
}

export interface ShopDetail {
  /** The owner's user id, which is also their chat id. */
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

/** How a merchant is shown among conversations. */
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

const MOST_OWNERS = 50;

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
        cityId: idOrNone(cityId),
        areaId: idOrNone(areaId),
        sort: sort || undefined,
        maxDistanceKm: Number.isFinite(maxDistanceKm) ? maxDistanceKm : undefined,
      },
    }),

  getShopDetail: (id: Id) => request<ShopDetail>(`/api/public/shops/${pathSegment(id)}`, { method: 'GET' }),

  /** Merchants by the user ids of their owners; one call looks up 50 at most. */
  getMerchantInfoByOwnerUuids: async (owners: string[]): Promise<ApiResult<Record<string, MerchantInfo>>> => {
    const uuids = [...new Set(owners)].slice(0, MOST_OWNERS).filter(Boolean).join(',');
    return uuids
      ? request('/api/public/shops/merchant-info-by-owner-uuids', { method: 'GET', params: { uuids } })
      : { success: true, message: 'ok', data: {} };
  },
});

/** 0 and other blanks of the client's state must not narrow a search to nothing. */
const idOrNone = (id: unknown) => (Number.isFinite(id) && Number(id) > 0 ? id : undefined);
