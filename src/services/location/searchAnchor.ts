import type { CityState } from '../../store/city';
import type { Coordinates } from './coordinates';

/** A position in 贵阳 (Guiyang). The app shows shops around it if it doesn't know where the user is. */
export const FALLBACK_SEARCH_POSITION: Coordinates = { latitude: 26.647661, longitude: 106.630153 };

/** How long a search waits for the coordinates of the chosen place. After that, they count as not found. */
export const COORDINATES_TIMEOUT_MS = 15_000;

/** Returns the coordinates around which shops are searched, or null if they are unknown. */
export const getSearchCoordinates = ({ searchLatitude, searchLongitude }: CityState): Coordinates | null =>
  searchLatitude !== null && searchLongitude !== null ? { latitude: searchLatitude, longitude: searchLongitude } : null;

/** Whether the user has chosen a place, or the app has located the device. */
export const isPlaceKnown = (city: CityState): boolean =>
  getSearchCoordinates(city) !== null || city.searchCityId !== null;

/** Returns a text that changes whenever the shops have to be loaded again for another place. */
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

/** Returns the city and area to which a shop search is limited. */
export const getSearchRegion = ({ searchCityId, searchAreaId, nearbyAllowAreaFilter }: CityState): Region => ({
  ...(searchCityId && { cityId: searchCityId }),
  ...(nearbyAllowAreaFilter && searchAreaId && { areaId: searchAreaId }),
});
