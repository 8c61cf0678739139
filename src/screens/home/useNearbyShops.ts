import { useState } from 'react';

import { useLatest } from '../../hooks/useLatest';
import { answerSoFar, takeOrDo } from '../../services/headStart';
import { placeKey } from '../../services/location/searchAnchor';
import { useAppSelector } from '../../store/store';
import { findNearbyShops, type NearbyShops } from './nearbyShops';

/** The place often changes in several steps; the shops are asked for once, after the last. */
const SETTLE_MS = 320;

async function findAfterPause(isCurrent: () => boolean): Promise<NearbyShops> {
  await new Promise((resolve) => setTimeout(resolve, SETTLE_MS));
  return isCurrent() ? findNearbyShops(isCurrent) : { shops: [] };
}

/** The shops around the present place, wherever in the app it is changed; undefined while they are looked up. */
export function useNearbyShops(): { nearby: NearbyShops | undefined; refresh: () => Promise<void> } {
  const place = useAppSelector(({ city }) => city);
  const isSettled = place.locationHydrated && place.homeAutoLocateFinished;
  const key = placeKey(place);
  const [early] = useState(() => ({ key, nearby: answerSoFar<NearbyShops>(`shops ${key}`) }));
  const { latest, loading, run } = useLatest(isSettled ? key : undefined, (isCurrent) =>
    takeOrDo(`shops ${key}`, () => findAfterPause(isCurrent)),
  );

  const refresh = async () => {
    const done = run((isCurrent) => findNearbyShops(isCurrent, true));
    const isWaitingForPoint = place.searchCityId !== null && place.searchLatitude === null;
    if (!isWaitingForPoint) await done;
  };

  const nearby = (loading ? undefined : latest) ?? (early.key === key ? early.nearby : undefined);
  return { nearby, refresh };
}
