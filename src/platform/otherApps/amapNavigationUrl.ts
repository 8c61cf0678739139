import { AMAP_NAVIGATION_URL } from '../../config/settings';

/**
 * Returns the URL of a web page that starts the navigation to `destination`, which is an address or
 * "longitude,latitude,name". The address or the name must already be URL-encoded.
 */
export const getAmapNavigationUrl = (destination: string) =>
  `${AMAP_NAVIGATION_URL}?to=${destination}&mode=car&callnative=1`;
