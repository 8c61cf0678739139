import { useEffect, useState } from 'react';

import { apiService } from '../../api/ApiService';
import type { AreaItem, CityItem } from '../../api/base/cities';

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

async function load(withDistricts: boolean): Promise<typeof NOTHING_YET> {
  const [hot, cities, districts] = await Promise.all([
    apiService.getHotCities(),
    apiService.getCities({ status: 1 }),
    withDistricts ? apiService.getPublicAreas() : undefined,
  ]);
  return {
    hot: (hot.success && hot.data) || [],
    cities: (cities.success && cities.data) || [],
    districts: (districts?.success && districts.data) || [],
    loading: false,
    error: cities.success && cities.data ? undefined : cities.message || '获取城市列表失败',
  };
}
