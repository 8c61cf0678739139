import type { PermissionResponse } from 'expo';
import { Platform, TurboModuleRegistry, type Permission as AndroidPermission, type TurboModule } from 'react-native';

import { withPermissionPurpose } from '../device/permissionPurpose';

/** `denied`: the app may ask again. `blocked`: the user can only allow it in the phone's settings. */
export type PermissionStatus = 'granted' | 'denied' | 'blocked';

/** A function that `PermissionsAndroid` uses internally, but doesn't export. */
interface AndroidPermissionsModule extends TurboModule {
  shouldShowRequestPermissionRationale: (name: AndroidPermission) => Promise<boolean>;
}

/** Whether Android would show its permission dialog again after a refusal. */
async function canAskAgainOnAndroid(name: AndroidPermission): Promise<boolean> {
  try {
    const permissions = TurboModuleRegistry.getEnforcing<AndroidPermissionsModule>('PermissionsAndroid');
    return await permissions.shouldShowRequestPermissionRationale(name);
  } catch {
    // This fails while the app is being closed.
    return false;
  }
}

/**
 * Wraps a function that gets a permission, and corrects `canAskAgain` on Android. Expo only knows the results of its
 * own requests. So if a permission was allowed "only this time", or if the user has revoked it in the settings, Expo
 * treats this like a first refusal.
 */
export const withCorrectCanAskAgain =
  (name: AndroidPermission, getPermission: () => Promise<PermissionResponse>) =>
  async (): Promise<PermissionResponse> => {
    const permission = await getPermission();
    if (Platform.OS !== 'android' || permission.status !== 'denied') return permission;
    return { ...permission, canAskAgain: await canAskAgainOnAndroid(name) };
  };

/**
 * Returns the permission. If the user hasn't granted it yet, asks them first, and shows `purpose` beside Android's
 * permission dialog.
 */
export async function getOrRequestPermission<Answer extends PermissionResponse>(
  purpose: string,
  getPermission: () => Promise<Answer>,
  request: () => Promise<Answer>,
): Promise<Answer> {
  const before = await getPermission();
  return before.granted ? before : withPermissionPurpose(purpose, request);
}

/**
 * Asks for a permission unless the user has already granted it. On Android, a permission that was allowed "only this
 * time" looks blocked when that time is over. Only another request shows whether the app may still ask.
 */
export async function requestPermission(
  purpose: string,
  getPermission: () => Promise<PermissionResponse>,
  request: () => Promise<PermissionResponse>,
): Promise<PermissionStatus> {
  const before = await getPermission();
  if (before.granted) return 'granted';
  const after = await withPermissionPurpose(purpose, request);
  if (after.granted) return 'granted';
  return before.canAskAgain || after.canAskAgain ? 'denied' : 'blocked';
}
