import { useScreenData } from '../../hooks/useScreenData';
import type { Coordinates } from '../../services/location/coordinates';
import { locateDevice } from '../../services/location/locateDevice';
import {
  COORDINATES_TIMEOUT_MS,
  FALLBACK_SEARCH_POSITION,
  getSearchCoordinates,
  getSearchRegion,
  type Region,
} from '../../services/location/searchAnchor';
import { loadNearbyShops, type LoadedShops } from '../../services/shops/loadNearbyShops';
import { store } from '../../store/store';
import { useAppSelector } from '../../store/useAppSelector';

const MAX_SHOPS = 80;

const NO_SHOPS: LoadedShops = { shops: [] };

/**
 * Loads the shops of a category near the chosen place, or else near the phone. `found` is undefined until they have
 * arrived.
 */
export function useCategoryShops(plateKey: string): { found: LoadedShops | undefined; retry: () => void } {
  const place = useAppSelector(({ city }) =>
    JSON.stringify([getSearchCoordinates(city), city.searchCityId, getSearchRegion(city)]),
  );
  const { data, failure, reload } = useScreenData(
    { plateKey, place },
    async (wanted) => {
      const found = await loadPlateShops(wanted.plateKey);
      return { success: found.failure === undefined, message: found.failure, data: found };
    },
    { loadWhenSignedOut: true, whenEmpty: 'failed' },
  );
  return { found: data ?? (failure === undefined ? undefined : { shops: [], failure }), retry: () => void reload() };
}

async function loadPlateShops(plateKey: string): Promise<LoadedShops> {
  if (!plateKey) return NO_SHOPS;
  const { city } = store.getState();
  const chosenPosition = getSearchCoordinates(city);
  if (chosenPosition) return loadShopsAround(plateKey, chosenPosition, getSearchRegion(city));

  if (city.searchCityId) {
    // Wait for the coordinates of the chosen place, which are still loading. When they arrive, a new query starts, and
    // this result is ignored. If they don't arrive in time, the list stays empty.
    await new Promise((resolve) => setTimeout(resolve, COORDINATES_TIMEOUT_MS));
    return NO_SHOPS;
  }
  const place = await locateDevice();
  return loadShopsAround(plateKey, typeof place === 'string' ? FALLBACK_SEARCH_POSITION : place, {});
}

const loadShopsAround = (plateKey: string, point: Coordinates, region: Region) =>
  loadNearbyShops({ ...point, plateKey, limit: MAX_SHOPS, ...region });
