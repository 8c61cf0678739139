import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useAppSelector } from '../../store/store';
import { findNearbyShops, type NearbyShops } from './nearbyShops';

/** The place often changes in several steps; the shops are asked for once, after the last. */
const SETTLE_MS = 320;

interface Found extends NearbyShops {
  /** The place that these shops were looked up for. */
  place: string;
}

/** The shops around the present place, wherever in the app it is changed; undefined while they are looked up. */
export function useNearbyShops(): { nearby: NearbyShops | undefined; refresh: () => Promise<void> } {
  const { currentCity, currentPreciseLocation: _shownOnly, ...city } = useAppSelector((state) => state.city);
  const place = JSON.stringify(city);
  const isSettled = city.locationHydrated && city.homeAutoLocateFinished;
  const [found, setFound] = useState<Found>();
  const lastRun = useRef(0);

  const find = async (refresh: boolean) => {
    const run = (lastRun.current += 1);
    const isCurrent = () => run === lastRun.current;
    const result = await findNearbyShops(isCurrent, refresh);
    if (isCurrent()) setFound({ ...result, place });
  };
  const findAround = useEffectEvent((_place: string, _city: string) => void find(false));

  useEffect(() => {
    if (!isSettled) return undefined;
    const timer = setTimeout(() => findAround(place, currentCity), SETTLE_MS);
    return () => {
      clearTimeout(timer);
      lastRun.current += 1;
    };
  }, [place, currentCity, isSettled]);

  const refresh = async () => {
    const run = find(true);
    const isWaitingForPoint = city.searchCityId && city.searchLatitude === null;
    if (isWaitingForPoint) setFound(undefined);
    else await run;
  };

  return { nearby: found?.place === place ? found : undefined, refresh };
}
