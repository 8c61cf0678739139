import { apiService } from '../../api/ApiService';
import type { Coordinates } from './coordinates';
import { matchDistrictToAreaId } from './matchDistrictToAreaId';

interface Place extends Coordinates {
  city: string;
  province?: string;
  district?: string;
}

export interface FoundRegionIds {
  cityId: number | null;
  areaId: number | null;
}

export const toPositiveId = (value: unknown): number | null => (Number(value) > 0 ? Number(value) : null);

/**
 * Returns the server's ids for the city and the district of a place. An id is null if the server doesn't know the
 * place.
 */
export async function loadRegionIds({ district = '', ...place }: Place): Promise<FoundRegionIds> {
  const { success, data } = await apiService.resolveCityId(place);
  const cityId = success ? toPositiveId(data?.id) : null;
  if (!cityId) return { cityId: null, areaId: null };
  return { cityId, areaId: toPositiveId(data?.area_id) ?? (await loadAreaId(cityId, district)) };
}

/** Finds a district of a city by its name. Returns null if the server doesn't know it. */
export async function loadAreaId(cityId: number, district: string): Promise<number | null> {
  if (!district.trim()) return null;
  const { success, data } = await apiService.getAreasByCityId(cityId);
  return success && Array.isArray(data) ? toPositiveId(matchDistrictToAreaId(data, district)) : null;
}
