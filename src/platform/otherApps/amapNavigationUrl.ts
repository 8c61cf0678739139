import { AMAP_NAVIGATION_URL } from '../../config/settings';

/**
 * Returns the web page of the map service that navigates to `destination`: an address, or "longitude,latitude,name".
 * Both must be URL-encoded.
 */
export const getAmapNavigationUrl = (destination: string) =>
  `${AMAP_NAVIGATION_URL}?to=${destination}&mode=car&callnative=1`;
