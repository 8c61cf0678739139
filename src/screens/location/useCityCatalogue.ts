import { apiService } from '../../api/ApiService';
import type { AreaItem, CityItem } from '../../api/base/cities';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import { cityName } from '../../services/location/recentPlaces';

export interface CityCatalogue {
  hotCities: CityItem[];
  cities: CityItem[];
  districts: AreaItem[];
  areDistrictsLoading: boolean;
  loading: boolean;
  /** Error message if there are no cities to show. */
  error?: string;
  /** Loads the missing lists again. */
  fetchCities: () => void;
  /** Error message if there are no districts to search. */
  districtsError?: string;
  fetchDistricts: () => Promise<void>;
}

/** Loads the cities and districts where the app is available. */
export function useCityCatalogue(): CityCatalogue {
  const hot = useScreenData(apiService.getHotCities, { loadWhenSignedOut: true });
  const cities = useScreenData(loadCities, { loadWhenSignedOut: true });
  const districts = useScreenData(loadDistricts, { loadWhenSignedOut: true });
  return {
    hotCities: removeUnnamed(hot.data),
    cities: cities.data ?? [],
    // Also wait for the popular cities. They are shown above the other cities, and would push these down if they
    // appeared later.
    loading: cities.isLoading || (cities.data !== undefined && hot.isLoading),
    error: cities.data ? undefined : cities.failure,
    fetchCities: () => void Promise.all([cities, hot, districts].map((each) => !each.data && each.reload())),
    districts: districts.data ?? [],
    areDistrictsLoading: districts.isLoading,
    districtsError: districts.data ? undefined : districts.failure,
    fetchDistricts: districts.reload,
  };
}

/** Removes places without a name, because the user couldn't choose them. */
const removeUnnamed = <T extends Pick<CityItem, 'city' | 'name'>>(rows?: T[] | null): T[] =>
  readRows(rows).filter(cityName);

async function loadDistricts(): Promise<ApiResult<AreaItem[]>> {
  const { data, ...response } = await apiService.getPublicAreas();
  return { ...response, message: response.message || '获取区县列表失败', data: removeUnnamed(data) };
}

async function loadCities(): Promise<ApiResult<CityItem[]>> {
  const { data, ...response } = await apiService.getCities({ status: 1 });
  const isThere = response.success && Array.isArray(data);
  return {
    ...response,
    success: isThere,
    message: response.message || '获取城市列表失败',
    data: isThere ? removeUnnamed(data) : undefined,
  };
}
