import { Platform, Vibration } from 'react-native';

/** In milliseconds: one duration, or a list that alternates between pauses and vibrations. */
type Pattern = number | number[];

/** Vibrates with a different pattern on each operating system. Without a pattern for it, the phone doesn't vibrate. */
export function vibrate({ ios, android }: { ios?: Pattern; android?: Pattern }): void {
  const pattern = Platform.OS === 'ios' ? ios : android;
  if (pattern) Vibration.vibrate(pattern);
}
