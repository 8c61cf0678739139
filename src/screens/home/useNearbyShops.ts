import { useLatest } from '../../hooks/useLatest';
import { useAppSelector } from '../../store/store';
import { findNearbyShops, type NearbyShops } from './nearbyShops';

/** The place often changes in several steps; the shops are asked for once, after the last. */
const SETTLE_MS = 320;

/** The shops around the present place, wherever in the app it is changed; undefined while they are looked up. */
export function useNearbyShops(): { nearby: NearbyShops | undefined; refresh: () => Promise<void> } {
  const { currentPreciseLocation: _shownOnly, ...place } = useAppSelector(({ city }) => city);
  const isSettled = place.locationHydrated && place.homeAutoLocateFinished;
  const { latest, loading, run } = useLatest(isSettled ? JSON.stringify(place) : undefined, findNearbyShops, SETTLE_MS);

  const refresh = async () => {
    const done = run((isCurrent) => findNearbyShops(isCurrent, true));
    const isWaitingForPoint = place.searchCityId !== null && place.searchLatitude === null;
    if (!isWaitingForPoint) await done;
  };

  return { nearby: loading ? undefined : latest, refresh };
}
