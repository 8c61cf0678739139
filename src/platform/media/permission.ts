import type { PermissionResponse } from 'expo';
import { Platform, TurboModuleRegistry, type Permission as AndroidsName, type TurboModule } from 'react-native';

import { withPurpose } from '../device/purpose';

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export type Permission = 'granted' | 'denied' | 'blocked';

/** What `PermissionsAndroid` asks for itself alone. */
interface AndroidsPermissions extends TurboModule {
  shouldShowRequestPermissionRationale: (name: AndroidsName) => Promise<boolean>;
}

/** Android would ask them once more. */
async function haveRefusedOnce(name: AndroidsName): Promise<boolean> {
  try {
    const permissions = TurboModuleRegistry.getEnforcing<AndroidsPermissions>('PermissionsAndroid');
    return await permissions.shouldShowRequestPermissionRationale(name);
  } catch {
    // The app is being closed.
    return false;
  }
}

/**
 * What people have said until now. On Android, Expo goes by what was answered to its own questions: it takes whoever
 * allowed something "only this time", or took it back in the settings, for somebody who has refused once.
 */
export const untilNow =
  (name: AndroidsName, look: () => Promise<PermissionResponse>) => async (): Promise<PermissionResponse> => {
    const said = await look();
    if (Platform.OS !== 'android' || said.status !== 'denied') return said;
    return { ...said, canAskAgain: await haveRefusedOnce(name) };
  };

/** What people have agreed to already, or else their answer. Android's question stands beside what it is for. */
export async function askOnce<Answer extends PermissionResponse>(
  purpose: string,
  look: () => Promise<Answer>,
  request: () => Promise<Answer>,
): Promise<Answer> {
  const before = await look();
  return before.granted ? before : withPurpose(purpose, request);
}

/**
 * Asks people, unless they have agreed already. What they allowed "only this time" looks blocked on Android when that time
 * is over: only after another question it is known whether they are still asked.
 */
export async function askFor(
  purpose: string,
  look: () => Promise<PermissionResponse>,
  request: () => Promise<PermissionResponse>,
): Promise<Permission> {
  const before = await look();
  if (before.granted) return 'granted';
  const after = await withPurpose(purpose, request);
  if (after.granted) return 'granted';
  return before.canAskAgain || after.canAskAgain ? 'denied' : 'blocked';
}
