import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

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

const initialState: CityState = {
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

const citySlice = createSlice({
  name: 'city',
  initialState,
  reducers: {
    setCity(state, { payload }: PayloadAction<string>) {
      state.currentCity = payload;
    },
    setPreciseLocation(state, { payload }: PayloadAction<string>) {
      state.currentPreciseLocation = payload;
    },
    setCityAndPreciseLocation(state, { payload }: PayloadAction<{ city: string; preciseLocation: string }>) {
      state.currentCity = payload.city;
      state.currentPreciseLocation = payload.preciseLocation;
    },
    setSearchAnchor(state, { payload }: PayloadAction<Coordinates & Region>) {
      state.searchLatitude = payload.latitude;
      state.searchLongitude = payload.longitude;
      state.searchCityId = payload.cityId;
      state.searchAreaId = payload.areaId ?? null;
    },
    setSearchCoordinates(state, { payload }: PayloadAction<Coordinates>) {
      state.searchLatitude = payload.latitude;
      state.searchLongitude = payload.longitude;
    },
    clearSearchCoordinates(state) {
      state.searchLatitude = null;
      state.searchLongitude = null;
    },
    setSearchRegion(state, { payload }: PayloadAction<Region>) {
      state.searchCityId = payload.cityId;
      state.searchAreaId = payload.areaId ?? null;
    },
    clearSearchRegion(state) {
      state.searchCityId = null;
      state.searchAreaId = null;
    },
    setNearbyAllowAreaFilter(state, { payload }: PayloadAction<boolean>) {
      state.nearbyAllowAreaFilter = payload;
    },
    setLocationHydrated(state, { payload }: PayloadAction<boolean>) {
      state.locationHydrated = payload;
    },
    setHomeAutoLocateFinished(state, { payload }: PayloadAction<boolean>) {
      state.homeAutoLocateFinished = payload;
    },
  },
});

export const {
  setCity,
  setPreciseLocation,
  setCityAndPreciseLocation,
  setSearchAnchor,
  setSearchCoordinates,
  clearSearchCoordinates,
  setSearchRegion,
  clearSearchRegion,
  setNearbyAllowAreaFilter,
  setLocationHydrated,
  setHomeAutoLocateFinished,
} = citySlice.actions;

export const cityReducer = citySlice.reducer;
