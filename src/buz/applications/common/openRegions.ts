import { apiService } from '../../../api/ApiService';
import type { MerchantRegion } from '../../../api/base/cities';
import { readRows, readText } from '../../../api/core/fields';
import type { RegionNameTable } from '../../../components/region/regionColumns';
import { useScreenData } from '../../../hooks/useScreenData';

/** Where the platform is open to applications. */
export interface OpenRegions {
  /** For the picker: only the open districts of each city. */
  table: RegionNameTable;
  ids: Map<string, { id: number; districts: Map<string, number> }>;
}

export function readOpenRegions(rows: MerchantRegion[]): OpenRegions {
  const table: RegionNameTable = {};
  const ids: OpenRegions['ids'] = new Map();
  for (const { id, city, name, areas } of readRows(rows)) {
    const cityName = readText(city) || readText(name);
    if (!cityName) continue;
    const open = readRows(areas).filter((area) => area.is_enabled === 1 && area.status === 1 && readText(area.name));
    table[cityName] = { [cityName]: open.map((area) => readText(area.name)) };
    const districts = open.map((area) => [readText(area.name), area.id] as const);
    // The platform may write one city in two rows: the districts of both are known.
    ids.set(cityName, { id, districts: new Map([...(ids.get(cityName)?.districts ?? []), ...districts]) });
  }
  return { table, ids };
}

export interface RegionIds {
  cityId: number | null;
  districtId: number | null;
}

/** The ids of a region by its names; old records and drafts only have those. */
export function regionIds(regions: OpenRegions | undefined, city: string, district: string): RegionIds {
  const known = regions?.ids.get(city.trim());
  return { cityId: known?.id ?? null, districtId: known?.districts.get(district.trim()) ?? null };
}

export const useOpenRegions = () =>
  useScreenData(
    async () => {
      const { data, ...answer } = await apiService.getMerchantRegions();
      if (answer.success && Array.isArray(data)) return { ...answer, data: readOpenRegions(data) };
      return { ...answer, success: false, message: answer.message || '获取开通城市及区域失败' };
    },
    { loadWhenSignedOut: true, whenEmpty: 'failed' },
  );
