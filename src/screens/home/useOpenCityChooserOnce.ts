import { useEffect, useRef } from 'react';

import { getSearchCoordinates } from '../../services/location/searchAnchor';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { store } from '../../store/store';

/**
 * Opens the city chooser if the phone can't be located, at most once.
 *
 * The user may have opened another screen in the meantime, such as a payment. The city chooser must not cover it, so it
 * waits until this screen is visible again.
 */
export function useOpenCityChooserOnce(isNeeded: boolean): void {
  const navigation = useAppNavigation();
  const isScreenVisible = useIsScreenVisible();
  const opened = useRef(false);

  useEffect(() => {
    if (!isNeeded || !isScreenVisible || opened.current) return;
    opened.current = true;
    const { city } = store.getState();
    if (!getSearchCoordinates(city) && !city.searchCityId) navigation.navigate('CitySelect', { unlocated: true });
  }, [isNeeded, isScreenVisible, navigation]);
}
