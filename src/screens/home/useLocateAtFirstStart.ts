import { useEffect, useRef } from 'react';

import { getAmapWebApiKey } from '../../config/amap';
import { onNetworkReconnect } from '../../platform/device/network';
import { log } from '../../platform/log';
import { takeEarlyOrStart } from '../../services/home/earlyTasks';
import { isPlaceKnown } from '../../services/location/searchAnchor';
import { setPlaceToDeviceLocation } from '../../services/location/setPlaceToDeviceLocation';
import { setHomeAutoLocateFinished } from '../../store/city';
import { store } from '../../store/store';
import { useAppSelector } from '../../store/useAppSelector';

const markAsFinished = () => void store.dispatch(setHomeAutoLocateFinished(true));

async function locate(): Promise<void> {
  try {
    await takeEarlyOrStart('position', setPlaceToDeviceLocation);
  } catch (error) {
    log.warn('[Home] 自动定位失败:', error);
    // If there is no network at the first start, locate the user as soon as there is one.
    const stop = onNetworkReconnect(() => {
      stop();
      const { city } = store.getState();
      if (!isPlaceKnown(city)) void locate();
    });
  }
  markAsFinished();
}

/** Locates the user at the first start, before any place is known. Shows no error if that fails. */
export function useLocateAtFirstStart(): void {
  const isHydrated = useAppSelector(({ city }) => city.locationHydrated);
  const isKnown = useAppSelector(({ city }) => isPlaceKnown(city));
  /**
   * Locate the user only once. If the user later chooses a place that can't be found, the app must not try to locate
   * them again.
   */
  const started = useRef(false);

  useEffect(() => {
    if (!isHydrated) return;
    if (isKnown || !getAmapWebApiKey()) {
      started.current = true;
      markAsFinished();
    }
    if (started.current) return;
    started.current = true;
    void locate();
  }, [isHydrated, isKnown]);
}
