import type { ShippingAddress } from '../../api/account/addresses';
import type { AreaItem, CityItem } from '../../api/base/cities';
import { trimmed } from '../../api/core/fields';
import { getAmapWebApiKey } from '../../config/amap';
import {
  clearSearchCoordinates,
  clearSearchRegion,
  setCityAndPreciseLocation,
  setNearbyAllowAreaFilter,
  setPreciseLocation,
  setSearchAnchor,
  setSearchCoordinates,
  setSearchRegion,
} from '../../store/city';
import { store } from '../../store/store';
import type { Coordinates } from './coordinates';
import { loadAreaId, loadRegionIds, toPositiveId } from './loadRegionIds';
import type { MapPickerResult } from './mapPickerResult';
import { geocodeAddressToGcj, reverseGeocode } from './mapService';
import { startPlaceChange } from './placeChoice';
import { cityName, recentCities, recentPlaces } from './recentPlaces';
import { parseAmapRegeoToFields } from './regeoFields';

/**
 * These functions change the place for which the app shows shops. The name of the new place appears at once. Its
 * coordinates and ids are loaded in the background, unless the user chooses another place in the meantime.
 */

const CLEAR_SEARCH_PLACE = [clearSearchCoordinates(), clearSearchRegion()];

const joinParts = (parts: (string | undefined)[], separator = '') => parts.filter(Boolean).join(separator);

/**
 * Returns the coordinates of an address or place name. Returns null if they can't be found, or if the app has no key
 * for the map service.
 */
export async function findCoordinates(text: string): Promise<Coordinates | null> {
  const key = getAmapWebApiKey();
  return key ? geocodeAddressToGcj(key, text) : null;
}

/**
 * Returns null if the server has no coordinates for the city. The text "0" is a valid coordinate, but an empty text
 * isn't.
 */
export function coordsFromCityItem({ latitude, longitude }: CityItem): Coordinates | null {
  if (!trimmed(latitude) || !trimmed(longitude)) return null;
  const point = { latitude: Number(latitude), longitude: Number(longitude) };
  return Number.isFinite(point.latitude) && Number.isFinite(point.longitude) ? point : null;
}

export async function setPlaceToCity(city: CityItem): Promise<void> {
  const choice = startPlaceChange();
  const name = cityName(city);
  const point = coordsFromCityItem(city);
  choice.apply(
    setNearbyAllowAreaFilter(false),
    setCityAndPreciseLocation({ city: name, preciseLocation: '' }),
    ...(point
      ? [setSearchAnchor({ ...point, cityId: city.id })]
      : [clearSearchCoordinates(), setSearchRegion({ cityId: city.id })]),
  );
  void recentCities.add(city);
  if (point) return;

  const found = await findCoordinates(joinParts([city.province, name]));
  choice.apply(...(found ? [setSearchAnchor({ ...found, cityId: city.id })] : CLEAR_SEARCH_PLACE));
}

export async function setPlaceToDistrict(district: AreaItem, catalogue: CityItem[]): Promise<void> {
  const choice = startPlaceChange();
  const city = catalogue.find(({ id }) => String(id) === String(district.city_id));
  const town = city ? cityName(city) : district.city_short || district.city_name || '';
  const name = district.name.trim();
  const parts = city && name ? [city.province, town, name] : [town, name];
  choice.apply(
    setNearbyAllowAreaFilter(true),
    setCityAndPreciseLocation({ city: town, preciseLocation: joinParts(parts, ' ') }),
  );
  if (city) void recentCities.add(city);

  const region = { cityId: district.city_id, areaId: district.id };
  // Remove the old coordinates at once. Otherwise the search would use the previous place until the new coordinates are
  // known.
  choice.apply(clearSearchCoordinates(), setSearchRegion(region));
  const point = (await findCoordinates(joinParts(parts))) ?? (city && coordsFromCityItem(city));
  if (point) choice.apply(setSearchAnchor({ ...point, ...region }));
}

/**
 * Resolves with true when the place has been changed, or with false if the user chose another place in the meantime.
 */
export async function setPlaceToAddress(address: ShippingAddress, catalogue: CityItem[]): Promise<boolean> {
  const choice = startPlaceChange();
  const { province, city = '', district, detail_address: detail } = address;
  const precise = joinParts([province, city, district, detail], ' ') || city;
  choice.apply(setCityAndPreciseLocation({ city, preciseLocation: precise }));

  const point = getAddressCoordinates(address) ?? (await findCoordinates(precise));
  const known = catalogue.find(
    (each) =>
      [cityName(each), each.name, each.city].includes(city) ||
      joinParts([each.province, cityName(each)]) === joinParts([province, city]),
  );
  const cityId = toPositiveId(known?.id);
  const areaId = cityId && point && (await loadAreaId(cityId, district ?? ''));
  if (choice.isSuperseded()) return false;

  if (point) choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ ...point, cityId, areaId }));
  else choice.apply(...CLEAR_SEARCH_PLACE);
  void recentPlaces.add(precise);
  return true;
}

/** Returns null for an address without coordinates, which the server stores as 0 or null. No shop lies at 0 degrees. */
function getAddressCoordinates({ latitude, longitude }: ShippingAddress): Coordinates | null {
  const point = { latitude: Number(latitude), longitude: Number(longitude) };
  return point.latitude && point.longitude ? point : null;
}

export async function setPlaceToPickedPoint(picked: MapPickerResult): Promise<void> {
  const choice = startPlaceChange();
  const { latitude, longitude, address, province, district, township } = picked;
  const city = picked.city || store.getState().city.currentCity;
  const area = joinParts([district, township]);
  const precise = area || address || joinParts([province, picked.city, district], ' ') || city;
  choice.apply(setCityAndPreciseLocation({ city, preciseLocation: precise }));
  // Add the city to the stored text, because many cities have a district of the same name. `setPlaceToRecent` searches
  // the map for this text later.
  const areaPrefix = picked.city || province || '';
  void recentPlaces.add(area && !area.startsWith(areaPrefix) ? areaPrefix + area : precise);

  const ids = await loadRegionIds({ latitude, longitude, city, province, district });
  choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ latitude, longitude, ...ids }));
}

/** Chooses one of the texts in `recentPlaces`. Only the text is stored, so the coordinates have to be found again. */
export async function setPlaceToRecent(place: string): Promise<void> {
  const choice = startPlaceChange();
  choice.apply(setPreciseLocation(place));
  const point = await findCoordinates(place);
  if (!point) return choice.apply(...CLEAR_SEARCH_PLACE);

  const response = await reverseGeocode(getAmapWebApiKey(), point).catch(() => null);
  const fields = parseAmapRegeoToFields(response, store.getState().city.currentCity);
  if (!fields) return choice.apply(clearSearchRegion(), setNearbyAllowAreaFilter(true), setSearchCoordinates(point));

  const { city, precise, provinceStr: province, districtStr: district } = fields;
  choice.apply(setCityAndPreciseLocation({ city, preciseLocation: precise }));
  const ids = await loadRegionIds({ ...point, city, province, district });
  choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ ...point, ...ids }));
}
