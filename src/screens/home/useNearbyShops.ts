import { useEffect, useState } from 'react';

import { useLatestResult } from '../../hooks/useLatestResult';
import { getEarlyResult, takeEarlyOrStart } from '../../services/home/earlyTasks';
import { getSearchCoordinates, placeKey } from '../../services/location/searchAnchor';
import { loadCachedShops, saveCachedShops, type CachedShops } from '../../services/shops/cachedShops';
import type { ShopItem } from '../../services/shops/shop';
import { useAppSelector } from '../../store/useAppSelector';
import { locateIfNeededAndFindShops, type NearbyShops } from './nearbyShops';

/** A new place is often set in several steps. Wait for the last one, to load the shops only once. */
const PLACE_CHANGE_PAUSE_MS = 320;

async function findAfterPause(isCurrent: () => boolean): Promise<NearbyShops> {
  await new Promise((resolve) => setTimeout(resolve, PLACE_CHANGE_PAUSE_MS));
  return isCurrent() ? locateIfNeededAndFindShops(isCurrent) : { shops: [] };
}

/**
 * Returns the shops that the last search around this place has found. They are stored on the phone, so they are
 * available after a restart, too.
 */
function useStoredShops(place: string) {
  const [last, setLast] = useState(() => getEarlyResult<CachedShops>('known shops'));
  useEffect(() => {
    void takeEarlyOrStart('known shops', loadCachedShops).then((cached) => setLast((newer) => newer ?? cached));
  }, []);
  const saveShops = (shops: ShopItem[]) => {
    setLast({ place, shops });
    saveCachedShops({ place, shops });
  };
  return { storedShops: last?.place === place ? last.shops : [], saveShops };
}

/**
 * Loads the shops around the current place, and again when the place changes anywhere in the app.
 *
 * The shops of the last search are shown until new ones arrive, even after a restart. If there was no earlier search,
 * `nearby` is undefined until this one has ended.
 */
export function useNearbyShops(): { nearby: NearbyShops | undefined; refresh: () => Promise<void> } {
  const place = useAppSelector(({ city }) => city);
  const isSettled = place.locationHydrated && place.homeAutoLocateFinished;
  const key = placeKey(place);
  const [early] = useState(() => ({ key, nearby: getEarlyResult<NearbyShops>(`shops ${key}`) }));
  const { storedShops, saveShops } = useStoredShops(key);
  const isAnchored = getSearchCoordinates(place) !== null;

  const saveFoundShops = async (isCurrent: () => boolean, search: Promise<NearbyShops>) => {
    const found = await search;
    if (isCurrent() && !found.failure && !found.hint && isAnchored) saveShops(found.shops);
    return found;
  };
  const { data, isLoading, run } = useLatestResult(
    isSettled ? { place: key, isAnchored } : undefined,
    (query, isCurrent) => {
      const search = takeEarlyOrStart(`shops ${query.place}`, () => findAfterPause(isCurrent));
      return saveFoundShops(isCurrent, search);
    },
    { autoReload: true },
  );

  const refresh = async () => {
    const done = run((isCurrent) => saveFoundShops(isCurrent, locateIfNeededAndFindShops(isCurrent, true)));
    const isWaitingForPoint = place.searchCityId !== null && place.searchLatitude === null;
    if (!isWaitingForPoint) await done;
  };

  const found = (isLoading ? undefined : data) ?? (early.key === key ? early.nearby : undefined);
  const isMissing = !found || found.failure !== undefined;
  return { nearby: isMissing && storedShops.length > 0 ? { ...found, shops: storedShops } : found, refresh };
}
