import { apiService } from '../../api/ApiService';
import type { Coordinates } from './coordinates';
import { matchDistrictToAreaId } from './matchDistrictToAreaId';

interface Place extends Coordinates {
  city: string;
  province?: string;
  district?: string;
}

export interface PlatformIds {
  cityId: number | null;
  areaId: number | null;
}

export const positiveId = (value: unknown): number | null => (Number(value) > 0 ? Number(value) : null);

/** The platform's own ids of the city and district that a point lies in, as far as it knows them. */
export async function findPlatformIds({ district = '', ...place }: Place): Promise<PlatformIds> {
  const { success, data } = await apiService.resolveCityId(place);
  const cityId = success ? positiveId(data?.id) : null;
  if (!cityId) return { cityId: null, areaId: null };
  return { cityId, areaId: positiveId(data?.area_id) ?? (await findAreaId(cityId, district)) };
}

/** The district of a city by its name. */
export async function findAreaId(cityId: number, district: string): Promise<number | null> {
  if (!district.trim()) return null;
  const { success, data } = await apiService.getAreasByCityId(cityId);
  return success && Array.isArray(data) ? positiveId(matchDistrictToAreaId(data, district)) : null;
}
