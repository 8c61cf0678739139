import type { StateChange } from './store';

/** Storage keys for the place whose shops the app shows. After a restart, the app shows the same place. */
export const CITY_STORAGE_KEY = '@life:current_city';
export const PRECISE_LOCATION_STORAGE_KEY = '@life:current_precise_location';
export const SEARCH_LAT_STORAGE_KEY = '@life:search_latitude';
export const SEARCH_LNG_STORAGE_KEY = '@life:search_longitude';
export const SEARCH_CITY_ID_STORAGE_KEY = '@life:search_city_id';
export const SEARCH_AREA_ID_STORAGE_KEY = '@life:search_area_id';
export const NEARBY_ALLOW_AREA_STORAGE_KEY = '@life:nearby_allow_area';

/** The place for which the app shows shops: its name, and the coordinates and region for the search. */
export interface CityState {
  currentCity: string;
  /** A district, address or landmark in the city. Empty if the user only chose a city. */
  currentPreciseLocation: string;
  /** Centre of the shop search, in GCJ-02 coordinates. Either both values are set, or both are null. */
  searchLatitude: number | null;
  searchLongitude: number | null;
  /**
   * Ids in the server's list of cities and areas. If an id is set but the coordinates are null, the app is still
   * looking for the coordinates.
   */
  searchCityId: number | null;
  searchAreaId: number | null;
  /** Whether the shop search may be limited to `searchAreaId`. */
  nearbyAllowAreaFilter: boolean;
  /** Whether the app has finished reading the stored place, even if that failed. */
  locationHydrated: boolean;
  /** Whether the home screen has finished locating the user, or didn't need to. */
  homeAutoLocateFinished: boolean;
}

interface Coordinates {
  latitude: number;
  longitude: number;
}

interface Region {
  cityId: number | null;
  areaId?: number | null;
}

export const initialCityState: CityState = {
  currentCity: '贵阳',
  currentPreciseLocation: '',
  searchLatitude: null,
  searchLongitude: null,
  searchCityId: null,
  searchAreaId: null,
  nearbyAllowAreaFilter: true,
  locationHydrated: false,
  homeAutoLocateFinished: false,
};

const change =
  (fields: Partial<CityState>): StateChange =>
  ({ city }) => ({ city: { ...city, ...fields } });

export const setCity = (currentCity: string) => change({ currentCity });

export const setPreciseLocation = (currentPreciseLocation: string) => change({ currentPreciseLocation });

export const setCityAndPreciseLocation = ({ city, preciseLocation }: { city: string; preciseLocation: string }) =>
  change({ currentCity: city, currentPreciseLocation: preciseLocation });

export const setSearchCoordinates = ({ latitude, longitude }: Coordinates) =>
  change({ searchLatitude: latitude, searchLongitude: longitude });

export const clearSearchCoordinates = () => change({ searchLatitude: null, searchLongitude: null });

export const setSearchRegion = ({ cityId, areaId = null }: Region) =>
  change({ searchCityId: cityId, searchAreaId: areaId });

export const clearSearchRegion = () => change({ searchCityId: null, searchAreaId: null });

export const setSearchAnchor = ({ latitude, longitude, cityId, areaId = null }: Coordinates & Region) =>
  change({ searchLatitude: latitude, searchLongitude: longitude, searchCityId: cityId, searchAreaId: areaId });

export const setNearbyAllowAreaFilter = (nearbyAllowAreaFilter: boolean) => change({ nearbyAllowAreaFilter });

export const setLocationHydrated = (locationHydrated: boolean) => change({ locationHydrated });

export const setHomeAutoLocateFinished = (homeAutoLocateFinished: boolean) => change({ homeAutoLocateFinished });
