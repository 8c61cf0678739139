import { useWindowDimensions } from 'react-native';

import { MAX_WIDTH } from './tokens';

/** The room that a screen has: the phone's, or a phone-wide part of a browser window. */
export function useScreenSize(): { width: number; height: number } {
  const { width, height } = useWindowDimensions();
  return { width: Math.min(width, MAX_WIDTH), height };
}
