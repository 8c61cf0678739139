import { lockAsync, OrientationLock } from 'expo-screen-orientation';

const turn = (lock: OrientationLock) => void lockAsync(lock).catch(() => {});

/** Lets the screen turn with the phone, until the returned function puts it upright again. */
export function letScreenTurn(): () => void {
  // Not `ALL`: phones without a home button refuse to stand upside down, and then don't turn at all.
  turn(OrientationLock.DEFAULT);
  return () => turn(OrientationLock.PORTRAIT_UP);
}
