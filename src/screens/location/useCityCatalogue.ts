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
}

const NOTHING_YET = {
  hot: [] as CityItem[],
  cities: [] as CityItem[],
  districts: [] as AreaItem[],
  loading: true,
  error: undefined as string | undefined,
};

/** The cities and districts in which the platform is open. */
export function useCityCatalogue(): CityCatalogue {
  const [catalogue, setCatalogue] = useState(NOTHING_YET);

  useEffect(() => {
    void load(true).then(setCatalogue);
  }, []);

  const fetchCities = () => {
    setCatalogue((old) => ({ ...old, loading: true, error: undefined }));
    void load(false).then((loaded) => setCatalogue((old) => ({ ...loaded, districts: old.districts })));
  };
  return { ...catalogue, fetchCities };
}

/** A place without a name can't be chosen. */
const named = <T extends Pick<CityItem, 'city' | 'name'>>({ success, data }: ApiResult<T[]>): T[] =>
  success ? readRows(data).filter(cityName) : [];

async function load(withDistricts: boolean): Promise<typeof NOTHING_YET> {
  const [hot, cities, districts] = await Promise.all([
    apiService.getHotCities(),
    apiService.getCities({ status: 1 }),
    withDistricts ? apiService.getPublicAreas() : undefined,
  ]);
  return {
    hot: named(hot),
    cities: named(cities),
    districts: districts ? named(districts) : [],
    loading: false,
    error: cities.success && Array.isArray(cities.data) ? undefined : cities.message || '获取城市列表失败',
  };
}
