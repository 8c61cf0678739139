import type { Change } from './store';

/** The storage keys that carry the chosen place over to the next start (see services/location/storedPlace). */
export const CITY_STORAGE_KEY = '@life:current_city';
export const PRECISE_LOCATION_STORAGE_KEY = '@life:current_precise_location';
export const SEARCH_LAT_STORAGE_KEY = '@life:search_latitude';
export const SEARCH_LNG_STORAGE_KEY = '@life:search_longitude';
export const SEARCH_CITY_ID_STORAGE_KEY = '@life:search_city_id';
export const SEARCH_AREA_ID_STORAGE_KEY = '@life:search_area_id';
export const NEARBY_ALLOW_AREA_STORAGE_KEY = '@life:nearby_allow_area';

/** Where the user is shopping: what is shown of it, and the point and region that shops are searched around. */
export interface CityState {
  currentCity: string;
  /** A district, address or landmark inside the city; empty after a plain city choice. */
  currentPreciseLocation: string;
  /** The search anchor in GCJ-02 degrees, set and cleared as a pair. */
  searchLatitude: number | null;
  searchLongitude: number | null;
  /** Ids of the platform's own catalogue. An id without coordinates: a place whose point is still being found. */
  searchCityId: number | null;
  searchAreaId: number | null;
  /** Shop queries may be narrowed to the area. */
  nearbyAllowAreaFilter: boolean;
  /** The place of the last run has been read back, or could not be. */
  locationHydrated: boolean;
  /** Home has found out where the user is, or had no need to. */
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

export const noPlaceYet: CityState = {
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
  (fields: Partial<CityState>): Change =>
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
