import { useEffect, useState } from 'react';

import { useLatestResult } from '../../hooks/useLatestResult';
import { answerSoFar, takeOrDo } from '../../services/home/headStart';
import { anchorOf, placeKey } from '../../services/location/searchAnchor';
import { keepShops, readKnownShops, type KnownShops } from '../../services/shops/knownShops';
import type { ShopItem } from '../../services/shops/shop';
import { useAppSelector } from '../../store/useAppSelector';
import { findNearbyShops, type NearbyShops } from './nearbyShops';

/** The place often changes in several steps; the shops are asked for once, after the last. */
const SETTLE_MS = 320;

async function findAfterPause(isCurrent: () => boolean): Promise<NearbyShops> {
  await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
  return isCurrent() ? findNearbyShops(isCurrent) : { shops: [] };
}

/** What was found last around this place, also in an earlier run. */
function useKnownShops(place: string) {
  const [last, setLast] = useState(() => answerSoFar<KnownShops>('known shops'));
  useEffect(() => {
    void takeOrDo('known shops', readKnownShops).then((kept) => setLast((newer) => newer ?? kept));
  }, []);
  const keep = (shops: ShopItem[]) => {
    setLast({ place, shops });
    keepShops({ place, shops });
  };
  return { known: last?.place === place ? last.shops : [], keep };
}

/**
 * The shops around the present place, wherever in the app it is changed; undefined while nothing is known of them.
 * Those that were found last stay until newer ones come, also over a restart.
 */
export function useNearbyShops(): { nearby: NearbyShops | undefined; refresh: () => Promise<void> } {
  const place = useAppSelector(({ city }) => city);
  const isSettled = place.locationHydrated && place.homeAutoLocateFinished;
  const key = placeKey(place);
  const [early] = useState(() => ({ key, nearby: answerSoFar<NearbyShops>(`shops ${key}`) }));
  const { known, keep } = useKnownShops(key);
  const isAnchored = anchorOf(place) !== null;

  const keepFound = async (isCurrent: () => boolean, search: Promise<NearbyShops>) => {
    const found = await search;
    if (isCurrent() && !found.failure && !found.hint && isAnchored) keep(found.shops);
    return found;
  };
  const { latest, loading, run } = useLatestResult(
    isSettled ? { place: key, isAnchored } : undefined,
    (asked, isCurrent) => {
      const search = takeOrDo(`shops ${asked.place}`, () => findAfterPause(isCurrent));
      return keepFound(isCurrent, search);
    },
    { autoReload: true },
  );

  const refresh = async () => {
    const done = run((isCurrent) => keepFound(isCurrent, findNearbyShops(isCurrent, true)));
    const isWaitingForPoint = place.searchCityId !== null && place.searchLatitude === null;
    if (!isWaitingForPoint) await done;
  };

  const found = (loading ? undefined : latest) ?? (early.key === key ? early.nearby : undefined);
  const isMissing = !found || found.failure !== undefined;
  return { nearby: isMissing && known.length > 0 ? { ...found, shops: known } : found, refresh };
}
