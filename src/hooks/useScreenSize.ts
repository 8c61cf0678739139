import { useWindowDimensions } from 'react-native';

import { usesFullWindowWidth } from '../platform/view/fullWindowWidth';

/** Wider than any phone, except for unfolded foldables. */
export const MAX_PHONE_WIDTH = 480;

/** Text grows with the device's font size only up to this factor. */
export const MAX_TEXT_SCALE = 1.4;

/** Below this width, many elements get smaller or leave out their icon, because the text needs the space. */
const NARROW_WIDTH = 360;

/**
 * Below this width, elements that are usually side by side are placed below each other. This happens on phones with a
 * large font size, and in browsers at 200 % zoom.
 */
const VERY_NARROW_WIDTH = 305;

interface ScreenSize {
  width: number;
  /**
   * At most the width of a phone, also on tablets and unfolded phones. Use it for elements that would get too large on
   * a tablet, such as QR codes and square images.
   */
  phoneWidth: number;
  height: number;
  /** The factor by which text is enlarged. */
  textScale: number;
  isNarrow: boolean;
  isVeryNarrow: boolean;
}

/**
 * Returns the size of the screen, or of the phone-wide area in a browser. A larger font size counts as a narrower
 * screen.
 */
export function useScreenSize(): ScreenSize {
  const { width, height, fontScale } = useWindowDimensions();
  const textScale = Math.min(fontScale, MAX_TEXT_SCALE);
  const effectiveWidth = width / textScale;
  const phoneWidth = Math.min(width, MAX_PHONE_WIDTH);
  return {
    width: usesFullWindowWidth ? width : phoneWidth,
    phoneWidth,
    height,
    textScale,
    isNarrow: effectiveWidth < NARROW_WIDTH,
    isVeryNarrow: effectiveWidth < VERY_NARROW_WIDTH,
  };
}
