// Starts to load the home page's data while the browser is still loading the rest of the app. This file must be
// imported before all others.
import { canLocateWithoutPrompt } from '../platform/device/devicePosition';
import { locateIfNeededAndFindShops } from '../screens/home/nearbyShops';
import { startEarly } from '../services/home/earlyTasks';
import { loadAndCacheBanners, loadAndCacheIcons } from '../services/home/homeEntries';
import { isPlaceKnown, placeKey } from '../services/location/searchAnchor';
import { setPlaceToDeviceLocation } from '../services/location/setPlaceToDeviceLocation';
import { restorePlace } from '../services/location/storedPlace';
import { hasAcceptedAgreement } from '../services/session/agreement';
import { loadCachedShops } from '../services/shops/cachedShops';
import { store } from '../store/store';

async function prefetchHomeData(): Promise<void> {
  // Don't send any requests before the user has accepted the agreement.
  if (!(await startEarly('agreement', hasAcceptedAgreement))) return;
  void startEarly('banners', loadAndCacheBanners);
  void startEarly('icons', loadAndCacheIcons);
  void startEarly('known shops', loadCachedShops);
  await startEarly('stored place', restorePlace);
  if (!isPlaceKnown(store.getState().city)) {
    // Don't ask for the location yet: the browser would show its permission dialog over an empty page.
    if (!(await canLocateWithoutPrompt())) return;
    await startEarly('position', setPlaceToDeviceLocation);
  }
  void startEarly(`shops ${placeKey(store.getState().city)}`, () => locateIfNeededAndFindShops(() => true));
}

prefetchHomeData().catch(() => {});
