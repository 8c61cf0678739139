/*
 * Checks that the chosen place survives a restart and that a late result can't overwrite a newer
 * choice. The tests fill the storage, run restorePlace or savePlace, and then look at the store,
 * the storage or both. Store and storage are shared by the tests, so each test starts from a
 * reset.
 */
import { storage } from '../../platform/storage/storage';
import {
  clearSearchCoordinates,
  clearSearchRegion,
  setCity,
  setCityAndPreciseLocation,
  setLocationHydrated,
  setPreciseLocation,
  setSearchAnchor,
} from '../../store/city';
import { store } from '../../store/store';
import { startAutomaticPlaceChange, startPlaceChange } from './placeChoice';
import { restorePlace, savePlace } from './storedPlace';

const getCityState = () => store.getState().city;

beforeEach(async () => {
  // restorePlace may start a save without waiting for it. This save queues behind it, so nothing
  // is written any more once the storage has been cleared.
  await savePlace();
  await storage.clear();
  for (const action of [setCity('贵阳'), setPreciseLocation(''), clearSearchCoordinates(), clearSearchRegion()]) {
    store.dispatch(action);
  }
  // Without this, the flag would still be true from an earlier test, and the checks for it would
  // prove nothing.
  store.dispatch(setLocationHydrated(false));
});

const anchor = { search_latitude: '26.6', search_longitude: '106.7', search_city_id: '5', search_area_id: '12' };

// Without a stored setting, the area filter follows the precise location: 云岩区 isn't blank, so the
// filter is on and area 12 is kept, while the city id 0 counts as none. A blank place drops the
// area even though the setting is 1. With an unreadable latitude, restoring stops before the ids
// are read, so the city id stays null too.
it.each([
  ['nothing stored', {}, { currentCity: '贵阳', searchLatitude: null, nearbyAllowAreaFilter: false }],
  [
    'place with its district',
    { ...anchor, current_city: '遵义', current_precise_location: '红花岗区', nearby_allow_area: '1' },
    {
      currentCity: '遵义',
      currentPreciseLocation: '红花岗区',
      searchLatitude: 26.6,
      searchCityId: 5,
      searchAreaId: 12,
    },
  ],
  [
    'place without the setting for nearby shops',
    { ...anchor, search_city_id: '0', current_precise_location: '云岩区' },
    { nearbyAllowAreaFilter: true, searchCityId: null, searchAreaId: 12 },
  ],
  [
    'blank place',
    { ...anchor, current_precise_location: '  ', nearby_allow_area: '1' },
    { currentPreciseLocation: '', nearbyAllowAreaFilter: true, searchCityId: 5, searchAreaId: null },
  ],
  ['unreadable latitude', { ...anchor, search_latitude: 'north' }, { searchLatitude: null, searchCityId: null }],
  ['latitude without longitude', { search_latitude: '26.6' }, { searchLatitude: null, searchLongitude: null }],
])('restores the chosen place after a restart: %s', async (_case, stored, expected) => {
  await storage.multiSet(Object.entries(stored).map(([key, value]) => [`@life:${key}`, value]));
  await restorePlace();
  expect(getCityState()).toMatchObject({ ...expected, locationHydrated: true });
});

it('deletes the stored district if the search covers the whole city', async () => {
  await storage.multiSet(Object.entries(anchor).map(([key, value]) => [`@life:${key}`, value]));
  await restorePlace();
  // Neither a precise location nor the setting is stored, so restorePlace drops area 12 and starts
  // a save of its own in the background. Waiting for a second save makes sure that the first has
  // finished.
  await savePlace();
  expect(await storage.getItem('@life:search_area_id')).toBeNull();
  expect(await storage.getItem('@life:search_city_id')).toBe('5');
});

it('starts without the stored place if the storage fails', async () => {
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  // Fails one read. The error must not reach the caller, and the flag must be set all the same.
  jest.spyOn(storage, 'multiGet').mockRejectedValueOnce(new Error('disk'));
  await restorePlace();
  expect(getCityState().locationHydrated).toBe(true);
});

it("a slow search doesn't replace the place that the user has chosen in the meantime", async () => {
  const earlier = startPlaceChange();
  const locating = startAutomaticPlaceChange();
  earlier.apply(setCityAndPreciseLocation({ city: '安顺', preciseLocation: '安顺 西秀区' }));

  const later = startPlaceChange();
  later.apply(setCityAndPreciseLocation({ city: '遵义', preciseLocation: '' }));
  for (const late of [earlier, locating]) {
    expect(late.isSuperseded()).toBe(true);
    // Both changes began before the later choice, so applying them must leave the latitude null
    // instead of setting it to 1.
    late.apply(setSearchAnchor({ latitude: 1, longitude: 1, cityId: 1, areaId: 1 }));
  }
  // Waits until the final state is written, so that the storage is compared as well as the store.
  await savePlace();

  expect(getCityState()).toMatchObject({ currentCity: '遵义', searchLatitude: null });
  expect(await storage.getItem('@life:current_city')).toBe('遵义');
  expect(await storage.getItem('@life:search_latitude')).toBeNull();
});
