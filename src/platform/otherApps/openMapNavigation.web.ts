import { getAmapNavigationUrl } from './amapNavigationUrl';
import { openLink } from './links';
import type { Destination } from './openMapNavigation';

/** Opens the route on the map service's web page, because browsers can't open a map app. */
export const openMapNavigation = (destination: Destination): Promise<boolean> =>
  openLink(getAmapNavigationUrl(destination));
