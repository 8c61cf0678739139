import Geolocation from '@react-native-community/geolocation';
import { Linking, PermissionsAndroid, Platform } from 'react-native';

import { openAppSettings } from '../otherApps/links';

/** In WGS-84 degrees, as phones report it: see services/location/coordinates for the system that maps use. */
export interface DevicePosition {
  latitude: number;
  longitude: number;
  /** The radius of uncertainty in metres. */
  accuracy: number | null;
}

export interface PositionOptions {
  enableHighAccuracy: boolean;
  timeout: number;
  maximumAge: number;
}

/** The network knows the place at once, also indoors. */
export const ANDROID_LOCATION_NETWORK_FIRST = { enableHighAccuracy: false, timeout: 22_000, maximumAge: 300_000 };
export const ANDROID_LOCATION_HIGH_ACCURACY = { enableHighAccuracy: true, timeout: 28_000, maximumAge: 120_000 };
export const IOS_LOCATION_OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };

/** The longest that anyone waits for `getDevicePositionWgs84`, should the phone never answer. */
export const POSITION_LIMIT_MS = Platform.OS === 'android' ? 52_000 : 22_000;

// On Android the permission is asked for by `askForLocationPermission`, so that a refusal can be told apart.
Geolocation.setRNConfiguration({ skipPermissionRequests: Platform.OS === 'android', authorizationLevel: 'whenInUse' });

/** One position, or the phone's own error with its `code` and `message`. */
export const requestPosition = (options: PositionOptions): Promise<DevicePosition> =>
  new Promise((resolve, reject) => {
    Geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy: accuracy ?? null }),
      reject,
      options,
    );
  });

export function getDevicePositionWgs84(): Promise<DevicePosition> {
  if (Platform.OS !== 'android') return requestPosition(IOS_LOCATION_OPTIONS);
  return requestPosition(ANDROID_LOCATION_NETWORK_FIRST).catch(() => requestPosition(ANDROID_LOCATION_HIGH_ACCURACY));
}

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export type LocationPermission = 'granted' | 'denied' | 'blocked';

export async function askForLocationPermission(): Promise<LocationPermission> {
  if (Platform.OS !== 'android') {
    return new Promise((resolve) => {
      Geolocation.requestAuthorization(
        () => resolve('granted'),
        () => resolve('blocked'),
      );
    });
  }
  // People may allow the approximate place only, which is as good here. Android wants both asked for together.
  const { ACCESS_FINE_LOCATION: exact, ACCESS_COARSE_LOCATION: approximate } = PermissionsAndroid.PERMISSIONS;
  if ((await PermissionsAndroid.check(exact)) || (await PermissionsAndroid.check(approximate))) return 'granted';
  const answers = Object.values(await PermissionsAndroid.requestMultiple([exact, approximate]));
  if (answers.includes('granted')) return 'granted';
  return answers.includes('denied') ? 'denied' : 'blocked';
}

/** Android wants to be asked beforehand; other phones ask by themselves when the position is requested. */
export const mayLocate = async () => Platform.OS !== 'android' || (await askForLocationPermission()) === 'granted';

/** Only browsers ask the user in the middle of their first look. */
export const mayLocateUnasked = async () => false;

/** Where the phone's location service is switched on. */
export function openSystemLocationSettings(): void {
  if (Platform.OS !== 'android') return openAppSettings();
  Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(openAppSettings);
}
