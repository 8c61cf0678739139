import { Platform } from 'react-native';

import { APPLE_MAPS_URL } from '../../config/settings';
import { getAmapNavigationUrl } from './amapNavigationUrl';
import { openLink } from './links';

/**
 * Where to navigate to: the address if there is one, otherwise the coordinates. The coordinates are in GCJ-02 degrees,
 * the system of Chinese maps.
 */
export interface Destination {
  name: string;
  address: string;
  latitude?: string | number;
  longitude?: string | number;
}

/** Opens the phone's map app with a route to the destination. Returns `false` if no app could be opened. */
export async function openMapNavigation(destination: Destination): Promise<boolean> {
  const { name, address, latitude, longitude } = destination;
  const label = encodeURIComponent(name);
  const place = encodeURIComponent(`${name} ${address}`);
  if (Platform.OS === 'ios') {
    return openLink(`${APPLE_MAPS_URL}?${address ? `daddr=${place}` : `daddr=${latitude},${longitude}&q=${label}`}`);
  }
  const opened = await openLink(
    address ? `geo:0,0?q=${place}` : `geo:${latitude},${longitude}?q=${latitude},${longitude}(${label})`,
  );
  return opened || openLink(getAmapNavigationUrl(destination));
}
