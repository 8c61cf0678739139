import type { ApiResult } from '../core/ApiResult';
import { optionalText, trimmed, type Id, type Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A city in which the platform is open. */
export interface CityItem {
  id: number;
  name: string;
  /** The short name, shown in place of `name`. */
  city?: string;
  province?: string;
  initial?: string;
  sort_order?: number;
  /** GCJ-02 degrees */
  latitude?: Numeric;
  longitude?: Numeric;
}

/** A district of a city. */
export interface AreaItem {
  id: number;
  name: string;
  city_id: number;
  city_short?: string;
  city_name?: string;
}

export interface Place {
  city?: string | null;
  province?: string | null;
  latitude?: Numeric | null;
  longitude?: Numeric | null;
}

/** The platform's ids of a place; `area_id` is 0 or absent where it knows no district. */
export interface PlaceIds {
  id: number | null;
  area_id?: number;
}

/** An open city with its districts; a district is open when both of its flags are 1. */
export interface MerchantRegion {
  id: number;
  city?: string;
  name?: string;
  areas: { id: number; name: string; is_enabled: number; status: number }[];
}

export interface MerchantCategoryCode {
  id: number;
  mcc_code: string;
  level3: string;
  /** The proof that this business needs; empty for none. */
  special_qualification?: string;
}

/** The payment provider's categories by their first and second level. */
export type MccTree = Record<string, Record<string, MerchantCategoryCode[]>>;

export const citiesApi = (request: Request) => ({
  getCities: (query?: object) =>
    request<CityItem[]>('/api/public/cities', { method: 'GET', defaultData: [], params: query }),

  getHotCities: () => request<CityItem[]>('/api/public/cities/hot', { method: 'GET', defaultData: [] }),

  getCitiesByInitial: (initial: string) =>
    request<CityItem[]>(`/api/public/cities/by-initial/${pathSegment(initial)}`, { method: 'GET', defaultData: [] }),

  getPublicAreas: ({ city_id }: { city_id?: Id | null } = {}) =>
    request<AreaItem[]>('/api/public/areas', {
      method: 'GET',
      defaultData: [],
      params: { city_id: Number.isFinite(city_id) ? city_id : undefined },
    }),

  getAreasByCityId: (cityId: Id, { is_enabled }: { is_enabled?: boolean | number } = {}) =>
    request<Pick<AreaItem, 'id' | 'name'>[]>(`/api/public/areas/by-city/${pathSegment(cityId)}`, {
      method: 'GET',
      defaultData: [],
      params: { is_enabled },
    }),

  resolveCityId: async (place: Place): Promise<ApiResult<PlaceIds>> => {
    const params = placeQuery(place);
    return params
      ? request<PlaceIds>('/api/public/cities/resolve', { method: 'GET', params })
      : { success: false, message: '缺少城市或坐标参数', data: { id: null } };
  },

  getMerchantRegions: () =>
    request<MerchantRegion[]>('/api/public/merchant/regions', { method: 'GET', defaultData: [] }),

  getLianlianMccTree: () => request<{ tree: MccTree }>('/api/public/merchant/lianlian-mcc', { method: 'GET' }),
});

/** A point says more than a name; without either there is nothing to ask. */
function placeQuery(place: Place): object | undefined {
  const latitude = degrees(place.latitude);
  const longitude = degrees(place.longitude);
  if (Number.isFinite(latitude) && Number.isFinite(longitude)) return { latitude, longitude };

  const city = trimmed(place.city);
  return city ? { city, province: optionalText(place.province) } : undefined;
}

/** A blank coordinate is none; `Number` would put it on the equator. */
const degrees = (value: Place['latitude']) => (trimmed(value) ? Number(value) : Number.NaN);
