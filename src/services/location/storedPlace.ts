import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import {
  CITY_STORAGE_KEY,
  NEARBY_ALLOW_AREA_STORAGE_KEY,
  PRECISE_LOCATION_STORAGE_KEY,
  SEARCH_AREA_ID_STORAGE_KEY,
  SEARCH_CITY_ID_STORAGE_KEY,
  SEARCH_LAT_STORAGE_KEY,
  SEARCH_LNG_STORAGE_KEY,
  setCity,
  setLocationHydrated,
  setNearbyAllowAreaFilter,
  setPreciseLocation,
  setSearchAnchor,
  type CityState,
} from '../../store/city';
import { store } from '../../store/store';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';

const KEYS = [
  CITY_STORAGE_KEY,
  PRECISE_LOCATION_STORAGE_KEY,
  SEARCH_LAT_STORAGE_KEY,
  SEARCH_LNG_STORAGE_KEY,
  SEARCH_CITY_ID_STORAGE_KEY,
  SEARCH_AREA_ID_STORAGE_KEY,
  NEARBY_ALLOW_AREA_STORAGE_KEY,
];

const runInOrder = createSerialQueue();

/**
 * Saves the current place on the phone. Calls run one after another and always save the latest state, so the stored
 * place matches the screen in the end.
 */
export const savePlace = (): Promise<void> =>
  runInOrder(writePlace).catch((error: unknown) => log.warn('[Location] 保存位置失败:', error));

async function writePlace(): Promise<void> {
  const values = Object.entries(toStoredValues(store.getState().city));
  await storage.multiSet(values.filter((entry): entry is [string, string] => entry[1] !== null));
  await storage.multiRemove(values.filter(([, value]) => value === null).map(([key]) => key));
}

const toTextOrNull = (value: number | null) => (value === null ? null : String(value));

/** Returns the value for each storage key. Null means that the key has to be removed. */
function toStoredValues(city: CityState): Record<string, string | null> {
  return {
    [CITY_STORAGE_KEY]: city.currentCity,
    [PRECISE_LOCATION_STORAGE_KEY]: city.currentPreciseLocation,
    [SEARCH_LAT_STORAGE_KEY]: toTextOrNull(city.searchLatitude),
    [SEARCH_LNG_STORAGE_KEY]: toTextOrNull(city.searchLongitude),
    [SEARCH_CITY_ID_STORAGE_KEY]: toTextOrNull(city.searchCityId),
    [SEARCH_AREA_ID_STORAGE_KEY]: city.searchCityId === null ? null : toTextOrNull(city.searchAreaId),
    [NEARBY_ALLOW_AREA_STORAGE_KEY]: city.nearbyAllowAreaFilter ? '1' : '0',
  };
}

/**
 * Restores the place that was shown when the app was last used. Sets `locationHydrated` even after an error, because
 * the home screen waits for it.
 */
export async function restorePlace(): Promise<void> {
  try {
    const stored = new Map(await storage.multiGet(KEYS));
    applyStoredPlace((key) => stored.get(key) ?? '');
  } catch (error) {
    log.warn('[Location] 读取位置失败:', error);
  } finally {
    store.dispatch(setLocationHydrated(true));
  }
}

function applyStoredPlace(stored: (key: string) => string): void {
  const city = stored(CITY_STORAGE_KEY);
  if (city) store.dispatch(setCity(city));

  const precise = stored(PRECISE_LOCATION_STORAGE_KEY);
  const isPrecise = precise.trim() !== '';
  if (isPrecise) store.dispatch(setPreciseLocation(precise));

  const allowArea = { '0': false, '1': true }[stored(NEARBY_ALLOW_AREA_STORAGE_KEY)] ?? isPrecise;
  store.dispatch(setNearbyAllowAreaFilter(allowArea));

  const latitude = Number.parseFloat(stored(SEARCH_LAT_STORAGE_KEY));
  const longitude = Number.parseFloat(stored(SEARCH_LNG_STORAGE_KEY));
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;

  const cityId = parseId(stored(SEARCH_CITY_ID_STORAGE_KEY));
  const areaId = allowArea && isPrecise ? parseId(stored(SEARCH_AREA_ID_STORAGE_KEY)) : null;
  store.dispatch(setSearchAnchor({ latitude, longitude, cityId, areaId }));
  const outdatedArea = stored(SEARCH_AREA_ID_STORAGE_KEY) && !(allowArea && isPrecise);
  if (outdatedArea) void savePlace();
}

function parseId(text: string): number | null {
  const id = Number.parseInt(text, 10);
  return id > 0 ? id : null;
}
