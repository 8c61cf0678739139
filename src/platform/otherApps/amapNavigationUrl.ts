import { AMAP_NAVIGATION_URL } from '../../config/settings';
import type { Destination } from './openMapNavigation';

/** Returns the URL of a web page that starts the navigation to the address, or else to the coordinates. */
export function getAmapNavigationUrl({ name, address, latitude, longitude }: Destination): string {
  const to = address
    ? encodeURIComponent(`${name} ${address}`)
    : `${longitude},${latitude},${encodeURIComponent(name)}`;
  return `${AMAP_NAVIGATION_URL}?to=${to}&mode=car&callnative=1`;
}
