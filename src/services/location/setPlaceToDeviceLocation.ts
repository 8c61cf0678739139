import { getAmapWebApiKey } from '../../config/amap';
import { getDevicePositionWgs84, requestLocationPermissionOnce } from '../../platform/device/devicePosition';
import { setCityAndPreciseLocation, setNearbyAllowAreaFilter, setSearchAnchor } from '../../store/city';
import { store } from '../../store/store';
import { wgs84ToGcj02, type Coordinates } from './coordinates';
import { loadRegionIds, type FoundRegionIds } from './loadRegionIds';
import { convertFromGps, parsePosition, reverseGeocode } from './mapService';
import { startAutomaticPlaceChange } from './placeChoice';
import { parseAmapRegeoToFields } from './regeoFields';

/**
 * Finds the position of the device, and shows shops around it. May ask the user for permission. Does nothing if the
 * user chooses a place in the meantime.
 */
export async function setPlaceToDeviceLocation(): Promise<void> {
  const choice = startAutomaticPlaceChange();
  if (!(await requestLocationPermissionOnce()) || choice.isSuperseded()) return;
  const device = await getDevicePositionWgs84();
  if (choice.isSuperseded()) return;

  const key = getAmapWebApiKey();
  const position = await convertToGcj02(key, device);
  const response = await reverseGeocode(key, position);
  const fields = parseAmapRegeoToFields(response, store.getState().city.currentCity);
  let ids: FoundRegionIds = { cityId: null, areaId: null };
  if (fields) {
    choice.apply(setCityAndPreciseLocation({ city: fields.city, preciseLocation: fields.precise }));
    ids = await loadRegionIds({
      ...position,
      city: fields.city,
      province: fields.provinceStr,
      district: fields.districtStr,
    });
  }
  choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ ...position, ...ids }));
}

/** Asks the map service to convert a GPS position. If it doesn't answer, calculates the position on the phone. */
async function convertToGcj02(key: string, { latitude, longitude }: Coordinates): Promise<Coordinates> {
  const response = await convertFromGps(key, { latitude, longitude }).catch(() => null);
  return (response?.status === '1' && parsePosition(response.locations)) || wgs84ToGcj02(latitude, longitude);
}
