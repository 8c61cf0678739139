import { useEffect, useRef } from 'react';

import { getAmapWebApiKey } from '../../config/amap';
import { onNetworkReconnect } from '../../platform/device/network';
import { log } from '../../platform/log';
import { takeOrDo } from '../../services/home/headStart';
import { locateAutomatically } from '../../services/location/locateAutomatically';
import { isPlaceKnown } from '../../services/location/searchAnchor';
import { setHomeAutoLocateFinished } from '../../store/city';
import { store } from '../../store/store';
import { useAppSelector } from '../../store/useAppSelector';

const finish = () => void store.dispatch(setHomeAutoLocateFinished(true));

async function locate(): Promise<void> {
  try {
    await takeOrDo('position', locateAutomatically);
  } catch (error) {
    log.warn('[Home] 自动定位失败:', error);
    // Whoever opens the app for the first time without a network is found as soon as there is one.
    const stop = onNetworkReconnect(() => {
      stop();
      const { city } = store.getState();
      if (!isPlaceKnown(city)) void locate();
    });
  }
  finish();
}

/** On a first start, before any place is known, looks where the device is. Says nothing when that fails. */
export function useAutoLocate(): void {
  const isHydrated = useAppSelector(({ city }) => city.locationHydrated);
  const isKnown = useAppSelector(({ city }) => isPlaceKnown(city));
  /** Once is enough: a place that the user chooses later and that can't be found is no reason to look again. */
  const started = useRef(false);

  useEffect(() => {
    if (!isHydrated) return;
    if (isKnown || !getAmapWebApiKey()) {
      started.current = true;
      finish();
    }
    if (started.current) return;
    started.current = true;
    void locate();
  }, [isHydrated, isKnown]);
}
