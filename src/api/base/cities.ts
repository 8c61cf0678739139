import type { ApiResult } from '../core/ApiResult';
import { optionalText, trimmed, type Id, type Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A city in which the service is available. */
export interface CityItem {
  id: number;
  name: string;
  /** A short name. The app shows it instead of `name`. */
  city?: string;
  province?: string;
  initial?: string;
  sort_order?: number;
  /** GCJ-02 coordinates. */
  latitude?: Numeric;
  longitude?: Numeric;
}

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

/** The server's ids for a city and a district. `area_id` is 0 or missing if the server doesn't know the district. */
export interface PlaceIds {
  id: number | null;
  area_id?: number;
}

/**
 * A city in which merchants can apply, and its districts. A district is available if `is_enabled` and `status` are both
 * 1.
 */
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
  /** The licence that this type of business needs. Empty if it needs none. */
  special_qualification?: string;
}

/** Business categories of the payment provider, by their first and second level. */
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
    const params = toPlaceParams(place);
    return params
      ? request<PlaceIds>('/api/public/cities/resolve', { method: 'GET', params })
      : { success: false, message: '缺少城市或坐标参数', data: { id: null } };
  },

  getMerchantRegions: () =>
    request<MerchantRegion[]>('/api/public/merchant/regions', { method: 'GET', defaultData: [] }),

  getLianlianMccTree: () => request<{ tree: MccTree }>('/api/public/merchant/lianlian-mcc', { method: 'GET' }),
});

/**
 * Returns the coordinates if they are known, because they are more exact than a city's name. Otherwise returns the
 * city, or undefined if the city is unknown, too.
 */
function toPlaceParams(place: Place): object | undefined {
  const latitude = parseDegrees(place.latitude);
  const longitude = parseDegrees(place.longitude);
  if (Number.isFinite(latitude) && Number.isFinite(longitude)) return { latitude, longitude };

  const city = trimmed(place.city);
  return city ? { city, province: optionalText(place.province) } : undefined;
}

/** Returns NaN for an empty text, which `Number` would turn into 0. */
const parseDegrees = (value: Place['latitude']) => (trimmed(value) ? Number(value) : Number.NaN);
