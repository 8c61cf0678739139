/*
 * Checks which place the search for nearby shops uses, by the distance of the first shop. The
 * store's city and a simulated phone position are the inputs.
 */
import Geolocation from '@react-native-community/geolocation';
import { PermissionsAndroid } from 'react-native';

import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { setCity } from '../../store/city';
import { store } from '../../store/store';
import { locateIfNeededAndFindShops } from './nearbyShops';

sandboxForEachTest();

const BEIJING = { coords: { latitude: 39.908, longitude: 116.397, accuracy: 20 } } as GeolocationPosition;

// The ranges are in kilometres and don't overlap, so searching around the wrong place fails the
// test.
test.each([
  ['贵阳', 'the default city', 0, 50],
  ['遵义', 'a chosen city', 1000, 3000],
])(
  'shows shops in the chosen city, or near the user if no city was chosen: %s, %s',
  async (city, _which, nearest, farthest) => {
    jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(true);
    // The phone is in Beijing in both cases, but only the default city may lead to a search there.
    // Beijing is over 1000 km from 遵义.
    jest.mocked(Geolocation.getCurrentPosition).mockImplementationOnce((found) => found(BEIJING));
    store.dispatch(setCity(city));
    const { shops, hint } = await locateIfNeededAndFindShops(() => true);
    expect(hint).toBeUndefined();
    expect(shops[0]?.distance).toBeGreaterThan(nearest);
    expect(shops[0]?.distance).toBeLessThan(farthest);
  },
);
