/*
 * Checks the three requests that send a position to the map service.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { convertFromGps, findPlacesAround, reverseGeocode } from './mapService';

sandboxForEachTest();

test.each([convertFromGps, reverseGeocode, findPlacesAround])(
  'sends coordinates with no more decimals than the map service accepts',
  async (ask) => {
    // `toPositionParam` has to shorten these to "106.630212,26.647712".
    const response = await ask('key', { latitude: 26.647712345678, longitude: 106.630212345678 });
    expect(response.status).toBe('1');
  },
);
