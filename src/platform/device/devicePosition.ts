import Geolocation from '@react-native-community/geolocation';
import { Linking, PermissionsAndroid, Platform } from 'react-native';

import { openAppSettings } from '../otherApps/links';
import { storage } from '../storage/storage';
import { isInFront } from './foreground';
import { withPurpose } from './purpose';
import { untilInFront } from './untilInFront';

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
const IOS_LOCATION_OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };

/** The longest that anyone waits for `getDevicePositionWgs84`, should the phone never answer. */
export const POSITION_LIMIT_MS = Platform.OS === 'android' ? 52_000 : 22_000;

// On Android the permission is asked for by `askForLocationPermission`, so that a refusal can be told apart.
Geolocation.setRNConfiguration({ skipPermissionRequests: Platform.OS === 'android', authorizationLevel: 'whenInUse' });

/** One position, or the phone's own error with its `code` and `message`. */
const requestPosition = (options: PositionOptions): Promise<DevicePosition> =>
  new Promise((resolve, reject) => {
    Geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy: accuracy ?? null }),
      reject,
      options,
    );
  });

export async function getDevicePositionWgs84(): Promise<DevicePosition> {
  const isAndroid = Platform.OS === 'android';
  try {
    return await requestPosition(isAndroid ? ANDROID_LOCATION_NETWORK_FIRST : IOS_LOCATION_OPTIONS);
  } catch (error) {
    if (isAndroid) return requestPosition(ANDROID_LOCATION_HIGH_ACCURACY);
    // The time also runs while an iPhone's own question about it lies over the app.
    if (isInFront()) throw error;
    await untilInFront();
    return requestPosition(IOS_LOCATION_OPTIONS);
  }
}

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export type LocationPermission = 'granted' | 'denied' | 'blocked';

const REFUSED_KEY = '@life:location_refused';

// People may allow the approximate place only, which is as good here. Android wants both asked for together.
const { ACCESS_FINE_LOCATION: EXACT, ACCESS_COARSE_LOCATION: APPROXIMATE } = PermissionsAndroid.PERMISSIONS;
const isAllowedOnAndroid = async () =>
  (await PermissionsAndroid.check(EXACT)) || (await PermissionsAndroid.check(APPROXIMATE));

/**
 * For whoever has pressed something that needs their place. An iPhone asks by itself when the position is requested, and
 * answers that with a refusal; of the permission alone it only tells when it changes.
 */
export async function askForLocationPermission(): Promise<LocationPermission> {
  if (Platform.OS !== 'android' || (await isAllowedOnAndroid())) return 'granted';
  const ask = () => PermissionsAndroid.requestMultiple([EXACT, APPROXIMATE]);
  const answers = Object.values(await withPurpose('位置权限：用于为您展示附近的店铺', ask));
  if (answers.includes('granted')) return 'granted';
  await storage.holdItem(REFUSED_KEY, 'true');
  return answers.includes('denied') ? 'denied' : 'blocked';
}

/**
 * For what looks for the device by itself. It asks people once: Android takes a second refusal for their last word, so
 * only a press may ask for that.
 */
export async function mayLocate(): Promise<boolean> {
  if (Platform.OS === 'android' && (await storage.getItem(REFUSED_KEY))) return isAllowedOnAndroid();
  return (await askForLocationPermission()) === 'granted';
}

const PERMISSION_DENIED = 1;
/** Whether the position wasn't found because people don't allow it, as an iPhone tells. */
export const isRefusal = (error: unknown): boolean =>
  Platform.OS !== 'android' && Object(error).code === PERMISSION_DENIED;

/** Only browsers ask the user in the middle of their first look. */
export const mayLocateUnasked = async () => false;

/** Where the phone's location service is switched on. */
export function openSystemLocationSettings(): void {
  if (Platform.OS !== 'android') return openAppSettings();
  Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(openAppSettings);
}
