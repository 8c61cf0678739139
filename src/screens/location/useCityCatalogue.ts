import { apiService } from '../../api/ApiService';
import type { AreaItem, CityItem } from '../../api/base/cities';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { useScreenData } from '../../hooks/useScreenData';
import { cityName } from '../../services/location/recentPlaces';

export interface CityCatalogue {
  hot: CityItem[];
  cities: CityItem[];
  districts: AreaItem[];
  /** They are on their way. */
  districtsComing: boolean;
  loading: boolean;
  /** Why there are no cities to show. */
  error?: string;
  /** Asks for the cities again. */
  fetchCities: () => void;
  /** Why there are no districts to search in. */
  districtsError?: string;
  fetchDistricts: () => Promise<void>;
}

/** The cities and districts in which the platform is open. */
export function useCityCatalogue(): CityCatalogue {
  const hot = useScreenData(apiService.getHotCities, { loadWhenSignedOut: true });
  const cities = useScreenData(loadCities, { loadWhenSignedOut: true });
  const districts = useScreenData(loadDistricts, { loadWhenSignedOut: true });
  return {
    hot: named(hot.data),
    cities: cities.data ?? [],
    // The hot ones stand above the others, and would push them down.
    loading: cities.isLoading || (cities.data !== undefined && hot.isLoading),
    error: cities.data ? undefined : cities.failure,
    fetchCities: () => void Promise.all([cities, hot, districts].map((each) => !each.data && each.reload())),
    districts: districts.data ?? [],
    districtsComing: districts.isLoading,
    districtsError: districts.data ? undefined : districts.failure,
    fetchDistricts: districts.reload,
  };
}

/** A place without a name can't be chosen. */
const named = <T extends Pick<CityItem, 'city' | 'name'>>(rows?: T[] | null): T[] => readRows(rows).filter(cityName);

async function loadDistricts(): Promise<ApiResult<AreaItem[]>> {
  const { data, ...answer } = await apiService.getPublicAreas();
  return { ...answer, message: answer.message || '获取区县列表失败', data: named(data) };
}

async function loadCities(): Promise<ApiResult<CityItem[]>> {
  const { data, ...answer } = await apiService.getCities({ status: 1 });
  const isThere = answer.success && Array.isArray(data);
  return {
    ...answer,
    success: isThere,
    message: answer.message || '获取城市列表失败',
    data: isThere ? named(data) : undefined,
  };
}
