import type { CityState } from '../../store/city';
import type { Coordinates } from './coordinates';

/** A point in 贵阳, around which shops are looked for when nobody knows where the user is. */
export const FALLBACK_SEARCH_POSITION: Coordinates = { latitude: 26.647661, longitude: 106.630153 };

/** A chosen place whose point has not been found by then counts as not to be found. */
export const POINT_LIMIT_MS = 15_000;

/** The point that the user chose or was found at. */
export const anchorOf = ({ searchLatitude, searchLongitude }: CityState): Coordinates | null =>
  searchLatitude !== null && searchLongitude !== null ? { latitude: searchLatitude, longitude: searchLongitude } : null;

/** The user chose a place, or was found. */
export const isPlaceKnown = (city: CityState): boolean => anchorOf(city) !== null || city.searchCityId !== null;

/** All that shop queries depend on. */
export const placeKey = ({
  currentCity,
  searchLatitude,
  searchLongitude,
  searchCityId,
  searchAreaId,
  nearbyAllowAreaFilter,
}: CityState): string =>
  JSON.stringify([currentCity, searchLatitude, searchLongitude, searchCityId, searchAreaId, nearbyAllowAreaFilter]);

export interface Region {
  cityId?: number;
  areaId?: number;
}

/** What shop queries may be narrowed to. */
export const regionOf = ({ searchCityId, searchAreaId, nearbyAllowAreaFilter }: CityState): Region => ({
  ...(searchCityId && { cityId: searchCityId }),
  ...(nearbyAllowAreaFilter && searchAreaId && { areaId: searchAreaId }),
});
