import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { log } from '../../platform/log';
import type { Coordinates } from '../../services/location/coordinates';
import { toPositiveId } from '../../services/location/loadRegionIds';
import { locateDevice, type LocateFailure } from '../../services/location/locateDevice';
import {
  COORDINATES_TIMEOUT_MS,
  FALLBACK_SEARCH_POSITION,
  getSearchCoordinates,
  getSearchRegion,
  type Region,
} from '../../services/location/searchAnchor';
import { loadNearbyShops, type LoadedShops } from '../../services/shops/loadNearbyShops';
import { initialCityState } from '../../store/city';
import { store } from '../../store/store';

/** The reason why the shops aren't near the user, or why there are none. */
export type NearbyHint = LocateFailure | 'region_missing';

export interface NearbyShops extends LoadedShops {
  hint?: NearbyHint;
}

const MAX_SHOPS = 50;

/**
 * Loads the shops around the chosen place. If no place is chosen, locates the phone, and may ask the user for the
 * permission.
 *
 * With `refresh`, the server looks up the region again. When `isCurrent` returns false, a newer search has started:
 * this search stops, and the caller must ignore its result.
 */
export async function locateIfNeededAndFindShops(isCurrent: () => boolean, refresh = false): Promise<NearbyShops> {
  const { city } = store.getState();
  const anchor = getSearchCoordinates(city);
  if (anchor) return loadNearbyFromGcj(anchor, refresh ? {} : getSearchRegion(city));

  if (city.searchCityId) {
    log.info('[Recommend/nearbyShops] 已选城市、锚点坐标未就绪，等待地理编码（不使用设备 GPS）', city.searchCityId);
    await new Promise((resolve) => setTimeout(resolve, COORDINATES_TIMEOUT_MS));
    return { shops: [], hint: 'region_missing' };
  }

  const place = await locateDevice();
  if (!isCurrent()) return { shops: [] };
  if (typeof place !== 'string') return loadNearbyFromGcj(place, {});
  log.info('[Recommend/nearbyShops] 定位流程结束失败', place);
  const fallback = await resolveRegion(FALLBACK_SEARCH_POSITION);
  // Without a network, show the error instead of a hint about the location.
  if (typeof fallback === 'string') return { shops: [], failure: fallback };
  return { ...(fallback ? await requestShops(FALLBACK_SEARCH_POSITION, fallback) : { shops: [] }), hint: place };
}

async function loadNearbyFromGcj(point: Coordinates, known: Region): Promise<NearbyShops> {
  const region = known.cityId ? known : await resolveNearbyRegion(point);
  if (typeof region === 'string') return { shops: [], failure: region };
  if (!region) {
    log.info('[Recommend/nearbyShops] 缺少 cityId，跳过 nearby 请求');
    return { shops: [], hint: 'region_missing' };
  }
  return requestShops(point, region);
}

const requestShops = (point: Coordinates, region: Region) => loadNearbyShops({ ...point, limit: MAX_SHOPS, ...region });

/** The region of a place, null if the server knows none, or an error message. */
type RegionResult = Region | string | null;

/** Asks the server for the id of the city, and for the id of the district if the search may be limited to it. */
async function resolveRegion(place: { city?: string } & Partial<Coordinates>): Promise<RegionResult> {
  const { success, data, message, outcomeUnknown } = await apiService.resolveCityId(place);
  if (outcomeUnknown) return message || REQUEST_FAILED_MESSAGE;
  const cityId = success ? toPositiveId(data?.id) : null;
  const areaId = store.getState().city.nearbyAllowAreaFilter ? toPositiveId(data?.area_id) : null;
  return cityId ? { cityId, ...(areaId && { areaId }) } : null;
}

/** Finds the region by coordinates, or else uses the stored one, or else searches by the city's name. */
async function resolveNearbyRegion(point: Coordinates): Promise<RegionResult> {
  const { city } = store.getState();
  const anchor = getSearchCoordinates(city);
  const byAnchor = anchor && (await resolveRegion(anchor));
  if (byAnchor && typeof byAnchor !== 'string') return byAnchor;
  if (city.searchCityId) return getSearchRegion(city);
  if (byAnchor) return byAnchor;
  // If the app still shows its default city, that city doesn't say where the user is, so use the coordinates.
  return resolveRegion(
    city.currentCity === initialCityState.currentCity ? point : { city: city.currentCity, ...anchor },
  );
}
