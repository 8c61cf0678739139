import Geolocation from '@react-native-community/geolocation';
import { Linking, PermissionsAndroid, Platform } from 'react-native';

import { openAppSettings } from '../otherApps/links';
import { storage } from '../storage/storage';
import { isAppInForeground } from './foreground';
import { withPermissionPurpose } from './permissionPurpose';
import { waitForForeground } from './waitForForeground';

/**
 * A position in WGS-84 degrees, as phones report it. Chinese maps use another system: see
 * services/location/coordinates.
 */
export interface DevicePosition {
  latitude: number;
  longitude: number;
  /** Possible error in metres, as the radius of a circle around the position. */
  accuracy: number | null;
}

export interface PositionOptions {
  enableHighAccuracy: boolean;
  timeout: number;
  maximumAge: number;
}

/** Android first asks the mobile network and Wi-Fi, which know the position at once, even indoors. */
export const ANDROID_LOCATION_NETWORK_FIRST = { enableHighAccuracy: false, timeout: 22_000, maximumAge: 300_000 };
export const ANDROID_LOCATION_HIGH_ACCURACY = { enableHighAccuracy: true, timeout: 28_000, maximumAge: 120_000 };
const IOS_LOCATION_OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };

/** Maximum time to wait for `getDevicePositionWgs84`, in case the phone never answers. */
export const POSITION_TIMEOUT_MS = Platform.OS === 'android' ? 52_000 : 22_000;

// On Android, don't let this library ask for the permission. `requestLocationPermission` asks for it, so that the app
// can tell a refusal from other errors.
Geolocation.setRNConfiguration({ skipPermissionRequests: Platform.OS === 'android', authorizationLevel: 'whenInUse' });

/** Returns one position. Rejects with the phone's own error, which has a `code` and a `message`. */
const requestPosition = (options: PositionOptions): Promise<DevicePosition> =>
  new Promise((resolve, reject) => {
    Geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy: accuracy ?? null }),
      reject,
      options,
    );
  });

/**
 * Locates the phone. iPhones first ask the user for the permission, unless they have already answered. Rejects if the
 * phone can't be located.
 */
export async function getDevicePositionWgs84(): Promise<DevicePosition> {
  const isAndroid = Platform.OS === 'android';
  try {
    return await requestPosition(isAndroid ? ANDROID_LOCATION_NETWORK_FIRST : IOS_LOCATION_OPTIONS);
  } catch (error) {
    if (isAndroid) return requestPosition(ANDROID_LOCATION_HIGH_ACCURACY);
    // On iPhones, the timeout also runs while the permission dialog covers the app. So try again when the dialog is
    // closed.
    if (isAppInForeground()) throw error;
    await waitForForeground();
    return requestPosition(IOS_LOCATION_OPTIONS);
  }
}

/** `denied`: the app may ask again. `blocked`: the user can only allow it in the phone's settings. */
export type LocationPermission = 'granted' | 'denied' | 'blocked';

const REFUSED_KEY = '@life:location_refused';

// An approximate position is enough for this app. Android wants both permissions to be requested together.
const { ACCESS_FINE_LOCATION: EXACT, ACCESS_COARSE_LOCATION: APPROXIMATE } = PermissionsAndroid.PERMISSIONS;
const isAllowedOnAndroid = async () =>
  (await PermissionsAndroid.check(EXACT)) || (await PermissionsAndroid.check(APPROXIMATE));

/**
 * Asks for the location permission after the user has pressed something that needs their position. On iPhones, this
 * always returns `granted`: iOS asks only when the position is requested, and reports a refusal as an error then.
 */
export async function requestLocationPermission(): Promise<LocationPermission> {
  if (Platform.OS !== 'android' || (await isAllowedOnAndroid())) return 'granted';
  const ask = () => PermissionsAndroid.requestMultiple([EXACT, APPROXIMATE]);
  const answers = Object.values(await withPermissionPurpose('位置权限：用于为您展示附近的店铺', ask));
  if (answers.includes('granted')) return 'granted';
  await storage.setItemWithFallback(REFUSED_KEY, 'true');
  return answers.includes('denied') ? 'denied' : 'blocked';
}

/**
 * Returns whether the app may locate the phone, for a search that the user hasn't started. Asks them only the first
 * time: Android takes a second refusal as final, so only a press may ask again.
 */
export async function requestLocationPermissionOnce(): Promise<boolean> {
  if (Platform.OS === 'android' && (await storage.getItem(REFUSED_KEY))) return isAllowedOnAndroid();
  return (await requestLocationPermission()) === 'granted';
}

const PERMISSION_DENIED = 1;
/**
 * Whether the error means that the user doesn't allow the app to know their position. Always `false` on Android, where
 * `requestLocationPermission` reports a refusal.
 */
export const isIosLocationDenied = (error: unknown): boolean =>
  Platform.OS !== 'android' && Object(error).code === PERMISSION_DENIED;

/**
 * Always `false`: only browsers need this, because their permission prompt could appear over a page that is still
 * empty.
 */
export const canLocateWithoutPrompt = async () => false;

/**
 * Opens the settings in which the user can switch on the phone's location service. On iPhones, opens this app's
 * settings.
 */
export function openSystemLocationSettings(): void {
  if (Platform.OS !== 'android') return openAppSettings();
  Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS').catch(openAppSettings);
}
