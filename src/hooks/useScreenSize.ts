import { useWindowDimensions } from 'react-native';

/** On a wide window the app keeps a phone's width. */
export const MAX_WIDTH = 480;

/** So far words follow the text size that people have set on their phone. */
export const GROWTH = 1.4;

/** Below it words need the room of what stands beside them. */
const NARROW = 360;

/**
 * Below it, what stands side by side stands below each other. So narrow are many phones with large words, and a browser's
 * page at twice its size.
 */
const TIGHT = 305;

interface ScreenSize {
  width: number;
  height: number;
  /** How much larger than usual the words are. */
  growth: number;
  isNarrow: boolean;
  isTight: boolean;
}

/** The room that a screen has: the phone's, or a phone-wide part of a browser window. Larger words leave less of it. */
export function useScreenSize(): ScreenSize {
  const { width, height, fontScale } = useWindowDimensions();
  const growth = Math.min(fontScale, GROWTH);
  const room = width / growth;
  return { width: Math.min(width, MAX_WIDTH), height, growth, isNarrow: room < NARROW, isTight: room < TIGHT };
}
