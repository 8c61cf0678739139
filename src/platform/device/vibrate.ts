import { Platform, Vibration } from 'react-native';

/** Milliseconds, or waits and buzzes in turn. */
type Pattern = number | number[];

/** A buzz that the hand feels; each kind of phone has its own strength, or none. */
export function vibrate({ ios, android }: { ios?: Pattern; android?: Pattern }): void {
  const pattern = Platform.OS === 'ios' ? ios : android;
  if (pattern) Vibration.vibrate(pattern);
}
