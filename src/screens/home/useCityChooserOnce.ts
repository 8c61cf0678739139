import { useEffect, useRef } from 'react';

import { anchorOf } from '../../services/location/searchAnchor';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { store } from '../../store/store';

/**
 * Lets the user choose a city when the device can't be found, once while Home exists. Home keeps locating behind other
 * screens, so the chooser waits until Home is in front: it must not come up over a payment.
 */
export function useCityChooserOnce(isNeeded: boolean): void {
  const navigation = useAppNavigation();
  const isInFront = useIsScreenVisible();
  const opened = useRef(false);

  useEffect(() => {
    if (!isNeeded || !isInFront || opened.current) return;
    opened.current = true;
    const { city } = store.getState();
    if (!anchorOf(city) && !city.searchCityId) navigation.navigate('CitySelect', { unlocated: true });
  }, [isNeeded, isInFront, navigation]);
}
