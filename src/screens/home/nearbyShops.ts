import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { log } from '../../platform/log';
import type { Coordinates } from '../../services/location/coordinates';
import { positiveId } from '../../services/location/findPlatformIds';
import { locateDevice, type LocateFailure } from '../../services/location/locateDevice';
import {
  anchorOf,
  FALLBACK_SEARCH_POSITION,
  POINT_LIMIT_MS,
  regionOf,
  type Region,
} from '../../services/location/searchAnchor';
import { requestNearbyShops, type FoundShops } from '../../services/shops/requestNearbyShops';
import { initialCityState } from '../../store/city';
import { store } from '../../store/store';

/** Why the list is not what the user might expect. */
export type NearbyHint = LocateFailure | 'region_missing';

export interface NearbyShops extends FoundShops {
  hint?: NearbyHint;
}

const MOST_SHOPS = 50;

/**
 * The shops around the chosen place, else around the device. `isCurrent` is asked after each wait: a newer run makes
 * this one stop, and its result doesn't count. A refresh has the region looked up again.
 */
export async function findNearbyShops(isCurrent: () => boolean, refresh = false): Promise<NearbyShops> {
  const { city } = store.getState();
  const anchor = anchorOf(city);
  if (anchor) return loadNearbyFromGcj(anchor, refresh ? {} : regionOf(city));

  if (city.searchCityId) {
    log.info('[Recommend/nearbyShops] 已选城市、锚点坐标未就绪，等待地理编码（不使用设备 GPS）', city.searchCityId);
    await new Promise((resolve) => setTimeout(resolve, POINT_LIMIT_MS));
    return { shops: [], hint: 'region_missing' };
  }

  const place = await locateDevice();
  if (!isCurrent()) return { shops: [] };
  if (typeof place !== 'string') return loadNearbyFromGcj(place, {});
  log.info('[Recommend/nearbyShops] 定位流程结束失败', place);
  const fallback = await resolveRegion(FALLBACK_SEARCH_POSITION);
  // Without a network nothing can be said about the place.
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

const requestShops = (point: Coordinates, region: Region) =>
  requestNearbyShops({ ...point, limit: MOST_SHOPS, ...region });

/** What the platform says of a place: its region, null for none, or why there was no answer. */
type RegionAnswer = Region | string | null;

/** The platform's city, and the district where the search may be narrowed to it. */
async function resolveRegion(place: { city?: string } & Partial<Coordinates>): Promise<RegionAnswer> {
  const { success, data, message, outcomeUnknown } = await apiService.resolveCityId(place);
  if (outcomeUnknown) return message || REQUEST_FAILED_MESSAGE;
  const cityId = success ? positiveId(data?.id) : null;
  const areaId = store.getState().city.nearbyAllowAreaFilter ? positiveId(data?.area_id) : null;
  return cityId ? { cityId, ...(areaId && { areaId }) } : null;
}

/** By the anchor first, then as it was stored, at last by the city's name. */
async function resolveNearbyRegion(point: Coordinates): Promise<RegionAnswer> {
  const { city } = store.getState();
  const anchor = anchorOf(city);
  const byAnchor = anchor && (await resolveRegion(anchor));
  if (byAnchor && typeof byAnchor !== 'string') return byAnchor;
  if (city.searchCityId) return regionOf(city);
  if (byAnchor) return byAnchor;
  // The city that the app begins with says nothing of where people are.
  return resolveRegion(
    city.currentCity === initialCityState.currentCity ? point : { city: city.currentCity, ...anchor },
  );
}
