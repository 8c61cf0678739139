import { useEffect, useState } from 'react';

import { useLatest } from '../../hooks/useLatest';
import { answerSoFar, takeOrDo } from '../../services/headStart';
import { anchorOf, placeKey } from '../../services/location/searchAnchor';
import { keepShops, readKnownShops, type KnownShops } from '../../services/shops/knownShops';
import { useAppSelector } from '../../store/useAppSelector';
import { findNearbyShops, type NearbyShops } from './nearbyShops';

/** The place often changes in several steps; the shops are asked for once, after the last. */
const SETTLE_MS = 320;

async function findAfterPause(isCurrent: () => boolean): Promise<NearbyShops> {
  await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
  return isCurrent() ? findNearbyShops(isCurrent) : { shops: [] };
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
  const [known, setKnown] = useState(() => answerSoFar<KnownShops>('known shops'));
  useEffect(() => {
    void takeOrDo('known shops', readKnownShops).then((kept) => setKnown((newer) => newer ?? kept));
  }, []);

  const keep = async (isCurrent: () => boolean, search: Promise<NearbyShops>) => {
    const found = await search;
    if (isCurrent() && !found.failure && !found.hint && anchorOf(place)) {
      const next = { place: key, shops: found.shops };
      setKnown(next);
      keepShops(next);
    }
    return found;
  };
  const { latest, loading, run } = useLatest(isSettled ? key : undefined, (isCurrent) =>
    keep(
      isCurrent,
      takeOrDo(`shops ${key}`, () => findAfterPause(isCurrent)),
    ),
  );

  const refresh = async () => {
    const done = run((isCurrent) => keep(isCurrent, findNearbyShops(isCurrent, true)));
    const isWaitingForPoint = place.searchCityId !== null && place.searchLatitude === null;
    if (!isWaitingForPoint) await done;
  };

  const found = (loading ? undefined : latest) ?? (early.key === key ? early.nearby : undefined);
  const missing = !found || found.failure !== undefined;
  const nearby = missing && known?.place === key && known.shops.length > 0 ? { ...found, shops: known.shops } : found;
  return { nearby, refresh };
}
