import { lockAsync, OrientationLock } from 'expo-screen-orientation';

const turn = (lock: OrientationLock) => void lockAsync(lock).catch(() => {});

/** Lets the screen turn with the phone, until the returned function puts it upright again. */
export function letScreenTurn(): () => void {
  turn(OrientationLock.ALL);
  return () => turn(OrientationLock.PORTRAIT_UP);
}
