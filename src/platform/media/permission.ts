import type { PermissionResponse } from 'expo';

/** `denied` may be asked again, `blocked` can only be changed in the phone's settings. */
export type Permission = 'granted' | 'denied' | 'blocked';

/**
 * Asks people, unless they have agreed already. What they allowed "only this time" looks blocked on Android when that time
 * is over: only after another question it is known whether they are still asked.
 */
export async function askFor(
  look: () => Promise<PermissionResponse>,
  request: () => Promise<PermissionResponse>,
): Promise<Permission> {
  const before = await look();
  if (before.granted) return 'granted';
  const after = await request();
  if (after.granted) return 'granted';
  return before.canAskAgain || after.canAskAgain ? 'denied' : 'blocked';
}
