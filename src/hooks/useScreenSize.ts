import { useWindowDimensions } from 'react-native';

/** On a wide window the app keeps a phone's width. */
export const MAX_WIDTH = 480;

/** So far words follow the text size that people have set on their phone. */
export const GROWTH = 1.4;

/** Below it words need the room of what stands beside them. */
const NARROW = 360;

/** Below it, what stands side by side stands below each other. So narrow is a browser's page at twice its size. */
const TIGHT = 280;

/** The room that a screen has: the phone's, or a phone-wide part of a browser window. Larger words leave less of it. */
export function useScreenSize(): { width: number; height: number; isNarrow: boolean; isTight: boolean } {
  const { width, height, fontScale } = useWindowDimensions();
  const room = width / Math.min(fontScale, GROWTH);
  return { width: Math.min(width, MAX_WIDTH), height, isNarrow: room < NARROW, isTight: room < TIGHT };
}
