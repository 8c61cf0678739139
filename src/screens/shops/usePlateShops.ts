/*
 * Searches for shops of one category around a point and hands them to a screen with a retry
 * function. The chosen city's search data forms part of the key given to `useScreenData`, while
 * the search reads the store again when it runs. The point is the anchor of the chosen place if
 * there is one, otherwise the phone's position or a fallback.
 */
import { useScreenData } from '../../hooks/useScreenData';
import type { Coordinates } from '../../services/location/coordinates';
import { locateDevice } from '../../services/location/locateDevice';
import {
  anchorOf,
  FALLBACK_SEARCH_POSITION,
  POINT_LIMIT_MS,
  regionOf,
  type Region,
} from '../../services/location/searchAnchor';
import { requestNearbyShops, type FoundShops } from '../../services/shops/requestNearbyShops';
import { store } from '../../store/store';
import { useAppSelector } from '../../store/useAppSelector';

const MOST_SHOPS = 80;

const NOTHING: FoundShops = { shops: [] };

/** The shops of a category around the place that the user chose; undefined while they are looked up. */
export function usePlateShops(plateKey: string): { found: FoundShops | undefined; retry: () => void } {
  // The selector returns a string because two equal strings compare as equal, whereas a newly
  // built array would differ from the previous one on every run.
  const place = useAppSelector(({ city }) => JSON.stringify([anchorOf(city), city.searchCityId, regionOf(city)]));
  const { data, failure, reload } = useScreenData(
    { plateKey, place },
    async (wanted) => {
      const found = await findPlateShops(wanted.plateKey);
      return { success: found.failure === undefined, message: found.failure, data: found };
    },
    { loadWhenSignedOut: true, whenEmpty: 'failed' },
  );
  // A failure without data becomes an empty list that carries the failure, so `found` stays
  // undefined only while there is neither.
  return { found: data ?? (failure === undefined ? undefined : { shops: [], failure }), retry: () => void reload() };
}

async function findPlateShops(plateKey: string): Promise<FoundShops> {
  if (!plateKey) return NOTHING;
  const { city } = store.getState();
  const anchor = anchorOf(city);
  if (anchor) return requestShops(plateKey, anchor, regionOf(city));

  if (city.searchCityId) {
    // The point of the chosen place is still being looked for; when it comes, this search starts anew.
    await new Promise((resolve) => setTimeout(resolve, POINT_LIMIT_MS));
    return NOTHING;
  }
  const place = await locateDevice();
  // A string from `locateDevice` is not a position, so the fallback point takes its place. The
  // region is empty because no place was chosen.
  return requestShops(plateKey, typeof place === 'string' ? FALLBACK_SEARCH_POSITION : place, {});
}

const requestShops = (plateKey: string, point: Coordinates, region: Region) =>
  requestNearbyShops({ ...point, plateKey, limit: MOST_SHOPS, ...region });
