import { apiService } from '../../../api/ApiService';
import type { MerchantRegion } from '../../../api/base/cities';
import { readRows, readText } from '../../../api/core/fields';
import type { RegionNameTable } from '../../../components/region/regionColumns';
import { useScreenData } from '../../../hooks/useScreenData';

/** The cities and districts in which users can apply. */
export interface ServiceRegions {
  /** City and district names for the picker. Districts that aren't open are left out. */
  table: RegionNameTable;
  ids: Map<string, { id: number; districts: Map<string, number> }>;
}

export function parseServiceRegions(rows: MerchantRegion[]): ServiceRegions {
  const table: RegionNameTable = {};
  const ids: ServiceRegions['ids'] = new Map();
  for (const { id, city, name, areas } of readRows(rows)) {
    const cityName = readText(city) || readText(name);
    if (!cityName) continue;
    const openAreas = readRows(areas).filter(
      (area) => area.is_enabled === 1 && area.status === 1 && readText(area.name),
    );
    table[cityName] = { [cityName]: openAreas.map((area) => readText(area.name)) };
    const districts = openAreas.map((area) => [readText(area.name), area.id] as const);
    // The server may send one city in two rows: keep the district ids of both.
    ids.set(cityName, { id, districts: new Map([...(ids.get(cityName)?.districts ?? []), ...districts]) });
  }
  return { table, ids };
}

export interface RegionIds {
  cityId: number | null;
  districtId: number | null;
}

/**
 * Returns the ids for the names of a city and district, or null if they are unknown. Old drafts and applications
 * contain only the names.
 */
export function findRegionIds(regions: ServiceRegions | undefined, city: string, district: string): RegionIds {
  const cityIds = regions?.ids.get(city.trim());
  return { cityId: cityIds?.id ?? null, districtId: cityIds?.districts.get(district.trim()) ?? null };
}

export const useServiceRegions = () =>
  useScreenData(
    async () => {
      const { data, ...response } = await apiService.getMerchantRegions();
      if (response.success && Array.isArray(data)) return { ...response, data: parseServiceRegions(data) };
      return { ...response, success: false, message: response.message || '获取开通城市及区域失败' };
    },
    { loadWhenSignedOut: true, whenEmpty: 'failed' },
  );
