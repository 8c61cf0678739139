import { apiService } from '../../api/ApiService';
import { useLatest } from '../../components/useLatest';
import type { Coordinates } from '../../services/location/coordinates';
import { locateDevice } from '../../services/location/locateDevice';
import { anchorOf, FALLBACK_SEARCH_POSITION, POINT_LIMIT_MS, regionOf, type Region } from '../../services/location/searchAnchor';
import { readShopRow, type ShopItem } from '../../services/shops/shop';
import { store, useAppSelector } from '../../store/store';

const MOST_SHOPS = 80;

/** The shops of a category around the place that the user chose; undefined while they are looked up. */
export function usePlateShops(plateKey: string): ShopItem[] | undefined {
  const place = useAppSelector(({ city }) => JSON.stringify([anchorOf(city), city.searchCityId, regionOf(city)]));
  const { latest, loading } = useLatest(plateKey && plateKey + place, (isCurrent) => findPlateShops(plateKey, isCurrent));
  return loading ? undefined : latest;
}

async function findPlateShops(plateKey: string, isCurrent: () => boolean): Promise<ShopItem[]> {
  if (!plateKey) return [];
  const { city } = store.getState();
  const anchor = anchorOf(city);
  if (anchor) return requestShops(plateKey, anchor, regionOf(city));

  if (city.searchCityId) {
    // The point of the chosen place is still being looked for; when it comes, this search starts anew.
    await new Promise((resolve) => setTimeout(resolve, POINT_LIMIT_MS));
    return [];
  }
  const place = await locateDevice();
  if (!isCurrent()) return [];
  return requestShops(plateKey, typeof place === 'string' ? FALLBACK_SEARCH_POSITION : place, {});
}

async function requestShops(plateKey: string, point: Coordinates, region: Region): Promise<ShopItem[]> {
  const { success, data } = await apiService.getNearbyShops({ ...point, plateKey, sort: 'distance', limit: MOST_SHOPS, ...region });
  return success && Array.isArray(data) ? data.map(readShopRow).filter(({ id }) => id) : [];
}
