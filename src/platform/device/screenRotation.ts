import { lockAsync, OrientationLock } from 'expo-screen-orientation';

const setOrientation = (lock: OrientationLock) => void lockAsync(lock).catch(() => {});

/** Lets the screen rotate with the phone. The returned function locks it in portrait again. */
export function allowScreenRotation(): () => void {
  // Use `DEFAULT`, not `ALL`: phones without a home button don't support the upside-down orientation, and with `ALL`,
  // they wouldn't rotate at all.
  setOrientation(OrientationLock.DEFAULT);
  return () => setOrientation(OrientationLock.PORTRAIT_UP);
}
