import { useWindowDimensions } from 'react-native';

import { hasWholeWindow } from '../platform/view/wholeWindow';

/** No phone is wider, unless it unfolds. */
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
  /** Less on an unfolded phone or a tablet, which a code or a square picture would take as a whole. */
  phoneWidth: number;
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
  const phoneWidth = Math.min(width, MAX_WIDTH);
  return {
    width: hasWholeWindow ? width : phoneWidth,
    phoneWidth,
    height,
    growth,
    isNarrow: room < NARROW,
    isTight: room < TIGHT,
  };
}
