// What Home shows first, asked for while the browser still reads the rest of the app. Imported before everything else.
import { canLocateWithoutPrompt } from '../platform/device/devicePosition';
import { findNearbyShops } from '../screens/home/nearbyShops';
import { begin } from '../services/home/headStart';
import { loadBanners, loadIcons } from '../services/home/homeEntries';
import { locateAutomatically } from '../services/location/locateAutomatically';
import { isPlaceKnown, placeKey } from '../services/location/searchAnchor';
import { restorePlace } from '../services/location/storedPlace';
import { hasAcceptedAgreement } from '../services/session/agreement';
import { readKnownShops } from '../services/shops/knownShops';
import { store } from '../store/store';

async function beginFirstData(): Promise<void> {
  // Nothing leaves before the user has agreed to it.
  if (!(await begin('agreement', hasAcceptedAgreement))) return;
  void begin('banners', loadBanners);
  void begin('icons', loadIcons);
  void begin('known shops', readKnownShops);
  await begin('stored place', restorePlace);
  if (!isPlaceKnown(store.getState().city)) {
    // The browser's question would come up over an empty page.
    if (!(await canLocateWithoutPrompt())) return;
    await begin('position', locateAutomatically);
  }
  void begin(`shops ${placeKey(store.getState().city)}`, () => findNearbyShops(() => true));
}

beginFirstData().catch(() => {});
