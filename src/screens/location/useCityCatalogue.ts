import { useEffect, useState } from 'react';

import { apiService } from '../../api/ApiService';
import type { AreaItem, CityItem } from '../../api/base/cities';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import { cityName } from '../../services/location/recentPlaces';

export interface CityCatalogue {
  hot: CityItem[];
  cities: CityItem[];
  districts: AreaItem[];
  loading: boolean;
  /** Why there are no cities to show. */
  error?: string;
  /** Asks for the cities again. */
  fetchCities: () => void;
  /** Why there are no districts to search in. */
  districtsError?: string;
  fetchDistricts: () => Promise<void>;
}

const NOTHING_YET = {
  hot: [] as CityItem[],
  cities: [] as CityItem[],
  loading: true,
  error: undefined as string | undefined,
};

interface Districts {
  list: AreaItem[];
  error?: string;
}

/** The cities and districts in which the platform is open. */
export function useCityCatalogue(): CityCatalogue {
  const [catalogue, setCatalogue] = useState(NOTHING_YET);
  const [districts, setDistricts] = useState<Districts>({ list: [] });

  useEffect(() => {
    void loadCities().then(setCatalogue);
    void loadDistricts().then(setDistricts);
  }, []);

  const fetchCities = () => {
    setCatalogue((old) => ({ ...old, loading: true, error: undefined }));
    void loadCities().then(setCatalogue);
    if (districts.error) void loadDistricts().then(setDistricts);
  };
  return {
    ...catalogue,
    districts: districts.list,
    districtsError: districts.error,
    fetchCities,
    fetchDistricts: async () => setDistricts(await loadDistricts()),
  };
}

/** A place without a name can't be chosen. */
const named = <T extends Pick<CityItem, 'city' | 'name'>>({ success, data }: ApiResult<T[]>): T[] =>
  success ? readRows(data).filter(cityName) : [];

async function loadDistricts(): Promise<Districts> {
  const answer = await apiService.getPublicAreas();
  return { list: named(answer), error: answer.success ? undefined : answer.message || '获取区县列表失败' };
}

async function loadCities(): Promise<typeof NOTHING_YET> {
  const [hot, cities] = await Promise.all([apiService.getHotCities(), apiService.getCities({ status: 1 })]);
  return {
    hot: named(hot),
    cities: named(cities),
    loading: false,
    error: cities.success && Array.isArray(cities.data) ? undefined : cities.message || '获取城市列表失败',
  };
}
