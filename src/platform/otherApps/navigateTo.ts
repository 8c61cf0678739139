import { Platform } from 'react-native';

import { APPLE_MAPS_URL } from '../../config/settings';
import { openLink } from './links';
import { amapLink } from './mapLink';

/** Where to, by its address or else by its point in GCJ-02 degrees. */
export interface Destination {
  name: string;
  address: string;
  latitude?: string | number;
  longitude?: string | number;
}

/** Leads there with the phone's map application. False when none could be opened. */
export async function navigateTo({ name, address, latitude, longitude }: Destination): Promise<boolean> {
  const label = encodeURIComponent(name);
  const place = encodeURIComponent(`${name} ${address}`);
  if (Platform.OS === 'ios') {
    return openLink(`${APPLE_MAPS_URL}?${address ? `daddr=${place}` : `daddr=${latitude},${longitude}&q=${label}`}`);
  }
  const opened = await openLink(
    address ? `geo:0,0?q=${place}` : `geo:${latitude},${longitude}?q=${latitude},${longitude}(${label})`,
  );
  return opened || openLink(amapLink(address ? place : `${longitude},${latitude},${label}`));
}
