import { useWindowDimensions } from 'react-native';

/** On a wide window the app keeps a phone's width. */
export const MAX_WIDTH = 480;

/** Below it words need the room of what stands beside them. */
const NARROW = 360;

/** Below it, what stands side by side stands below each other. So narrow is a phone's page at twice its size. */
const TIGHT = 280;

/** The room that a screen has: the phone's, or a phone-wide part of a browser window. */
export function useScreenSize(): { width: number; height: number; isNarrow: boolean; isTight: boolean } {
  const { width, height } = useWindowDimensions();
  return { width: Math.min(width, MAX_WIDTH), height, isNarrow: width < NARROW, isTight: width < TIGHT };
}
