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
import { findAreaId, findPlatformIds, positiveId } from './findPlatformIds';
import type { MapPickerResult } from './mapPickerResult';
import { geocodeAddressToGcj, reverseGeocode } from './mapService';
import { startPlaceChoice } from './placeChoice';
import { cityName, recentCities, recentPlaces } from './recentPlaces';
import { parseAmapRegeoToFields } from './regeoFields';

/**
 * The ways in which the user says where to shop. Each shows the new place at once; what takes longer (its point, its
 * ids on the platform) follows in the background, unless another choice has come in between.
 */

const NO_POINT_NO_REGION = [clearSearchCoordinates(), clearSearchRegion()];

const joined = (parts: (string | undefined)[], separator = '') => parts.filter(Boolean).join(separator);

/** The point of an address or place name, where the product has a map service. */
export async function findPoint(text: string): Promise<Coordinates | null> {
  const key = getAmapWebApiKey();
  return key ? geocodeAddressToGcj(key, text) : null;
}

/** The catalogue's points come as numbers or as text; "0" is one, a blank is none. */
export function coordsFromCityItem({ latitude, longitude }: CityItem): Coordinates | null {
  if (!trimmed(latitude) || !trimmed(longitude)) return null;
  const point = { latitude: Number(latitude), longitude: Number(longitude) };
  return Number.isFinite(point.latitude) && Number.isFinite(point.longitude) ? point : null;
}

export async function chooseCity(city: CityItem): Promise<void> {
  const choice = startPlaceChoice();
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

  const found = await findPoint(joined([city.province, name]));
  choice.apply(...(found ? [setSearchAnchor({ ...found, cityId: city.id })] : NO_POINT_NO_REGION));
}

export async function chooseDistrict(district: AreaItem, catalogue: CityItem[]): Promise<void> {
  const choice = startPlaceChoice();
  const city = catalogue.find(({ id }) => String(id) === String(district.city_id));
  const town = city ? cityName(city) : district.city_short || district.city_name || '';
  const name = district.name.trim();
  const parts = city && name ? [city.province, town, name] : [town, name];
  choice.apply(
    setNearbyAllowAreaFilter(true),
    setCityAndPreciseLocation({ city: town, preciseLocation: joined(parts, ' ') }),
  );
  if (city) void recentCities.add(city);

  const region = { cityId: district.city_id, areaId: district.id };
  // Until the point is known, the former place's point must not stand in for it.
  choice.apply(clearSearchCoordinates(), setSearchRegion(region));
  const point = (await findPoint(joined(parts))) ?? (city && coordsFromCityItem(city));
  if (point) choice.apply(setSearchAnchor({ ...point, ...region }));
}

/** True once the place is taken; false when another choice came in between. */
export async function chooseAddress(address: ShippingAddress, catalogue: CityItem[]): Promise<boolean> {
  const choice = startPlaceChoice();
  const { province, city = '', district, detail_address: detail } = address;
  const precise = joined([province, city, district, detail], ' ') || city;
  choice.apply(setCityAndPreciseLocation({ city, preciseLocation: precise }));

  const point = pointOfAddress(address) ?? (await findPoint(precise));
  const known = catalogue.find(
    (each) =>
      [cityName(each), each.name, each.city].includes(city) ||
      joined([each.province, cityName(each)]) === joined([province, city]),
  );
  const cityId = positiveId(known?.id);
  const areaId = cityId && point && (await findAreaId(cityId, district ?? ''));
  if (choice.isSuperseded()) return false;

  if (point) choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ ...point, cityId, areaId }));
  else choice.apply(...NO_POINT_NO_REGION);
  void recentPlaces.add(precise);
  return true;
}

/** Addresses that were never placed on the map carry 0 or nothing, and no shop lies on the equator. */
function pointOfAddress({ latitude, longitude }: ShippingAddress): Coordinates | null {
  const point = { latitude: Number(latitude), longitude: Number(longitude) };
  return point.latitude && point.longitude ? point : null;
}

/** A place picked on the map. */
export async function choosePickedPlace(picked: MapPickerResult): Promise<void> {
  const choice = startPlaceChoice();
  const { latitude, longitude, address, province, district, township } = picked;
  const city = picked.city || store.getState().city.currentCity;
  const area = joined([district, township]);
  const precise = area || address || joined([province, picked.city, district], ' ') || city;
  choice.apply(setCityAndPreciseLocation({ city, preciseLocation: precise }));
  // It is looked for by these words later, and many cities have a district of the same name.
  const within = picked.city || province || '';
  void recentPlaces.add(area && !area.startsWith(within) ? within + area : precise);

  const ids = await findPlatformIds({ latitude, longitude, city, province, district });
  choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ latitude, longitude, ...ids }));
}

/** One of the texts that `recentPlaces` keeps: its point has to be found anew. */
export async function chooseRecentPlace(place: string): Promise<void> {
  const choice = startPlaceChoice();
  choice.apply(setPreciseLocation(place));
  const point = await findPoint(place);
  if (!point) return choice.apply(...NO_POINT_NO_REGION);

  const reply = await reverseGeocode(getAmapWebApiKey(), point).catch(() => null);
  const fields = parseAmapRegeoToFields(reply, store.getState().city.currentCity);
  if (!fields) return choice.apply(clearSearchRegion(), setNearbyAllowAreaFilter(true), setSearchCoordinates(point));

  const { city, precise, provinceStr: province, districtStr: district } = fields;
  choice.apply(setCityAndPreciseLocation({ city, preciseLocation: precise }));
  const ids = await findPlatformIds({ ...point, city, province, district });
  choice.apply(setNearbyAllowAreaFilter(true), setSearchAnchor({ ...point, ...ids }));
}
