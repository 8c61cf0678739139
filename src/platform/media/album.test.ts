/*
 * Checks when a picture can be saved without permission. The mocked phone refuses each request but
 * may be asked again, so `saved` means that no permission was needed.
 */
import { Asset } from 'expo-media-library';
import { Platform } from 'react-native';

import { saveToAlbum } from './album';

jest.mock('expo-media-library', () => ({
  Asset: { create: jest.fn() },
  getPermissionsAsync: async () => ({ granted: false }),
  requestPermissionsAsync: async () => ({ granted: false, canAskAgain: true }),
}));

test.each([
  ['ios', 18, 'denied'],
  ['android', 29, 'denied'],
  ['android', 30, 'saved'],
] as const)(
  'without album permission, saves a picture only on Android 11 or newer: %s %i',
  async (system, version, outcome) => {
    jest.replaceProperty(Platform, 'OS', system);
    jest.spyOn(Platform, 'Version', 'get').mockReturnValue(version);
    expect(await saveToAlbum('file:///poster.png')).toBe(outcome);
    // After a refusal, nothing may be written to the album.
    expect(Asset.create).toHaveBeenCalledTimes(outcome === 'saved' ? 1 : 0);
  },
);
