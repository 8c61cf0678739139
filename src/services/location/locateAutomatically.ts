/*
 * Turns the device's position into a city, a precise location and a search anchor in the store.
 * Permission, position, map coordinates, address and platform ids follow one another, since each
 * step needs the previous result. Both store changes go through the same `choice`.
 */
import { getAmapWebApiKey } from '../../config/amap';
import { ensureLocationPermission, getDevicePositionWgs84 } from '../../platform/device/devicePosition';
import { setCityAndPreciseLocation, setNearbyAllowAreaFilter, setSearchAnchor } from '../../store/city';
import { store } from '../../store/store';
import { wgs84ToGcj02, type Coordinates } from './coordinates';
import { findPlatformIds, type PlatformIds } from './findPlatformIds';
import { convertFromGps, readPosition, reverseGeocode } from './mapService';
import { followPlaceChoice } from './placeChoice';
import { parseAmapRegeoToFields } from './regeoFields';

/** Finds out where the device is and takes that as the place to shop around, unless the user chooses one meanwhile. */
export async function locateAutomatically(): Promise<void> {
  const choice = followPlaceChoice();
  if (!(await ensureLocationPermission()) || choice.isSuperseded()) return;
  const device = await getDevicePositionWgs84();
  // Waiting for the position gives the user time to choose a place, so this is checked again
  // before any map request.
  if (choice.isSuperseded()) return;

  const key = getAmapWebApiKey();
  const position = await onTheMap(key, device);
  const reply = await reverseGeocode(key, position);
  const fields = parseAmapRegeoToFields(reply, store.getState().city.currentCity);
  let ids: PlatformIds = { cityId: null, areaId: null };
  if (fields) {
    // Applied before the ids are requested, so the city stays even if that request fails.
    choice.apply(setCityAndPreciseLocation({ city: fields.city, preciseLocation: fields.precise }));
    ids = await findPlatformIds({
      ...position,
      city: fields.city,
      province: fields.provinceStr,
      district: fields.districtStr,
    });
  }
  // Without address fields, the position still becomes the anchor, with both ids null.
  choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ ...position, ...ids }));
}

/** The map service's own conversion; the formula serves while it doesn't answer. */
async function onTheMap(key: string, { latitude, longitude }: Coordinates): Promise<Coordinates> {
  const reply = await convertFromGps(key, { latitude, longitude }).catch(() => null);
  // A reply with another status also leads to the formula, not just a failed request.
  return (reply?.status === '1' && readPosition(reply.locations)) || wgs84ToGcj02(latitude, longitude);
}
