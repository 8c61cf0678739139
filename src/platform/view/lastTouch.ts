import type { GestureResponderEvent, ViewProps } from 'react-native';

export interface TouchPosition {
  x: number;
  y: number;
}

let lastPosition: TouchPosition | undefined;
const listeners = new Set<() => void>();

export const getLastTouch = () => lastPosition;

/** Calls `listener` at every touch. The returned function unsubscribes. */
export function onTouch(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * For the app's outermost view. Records the position of every touch, and still lets the pressed element handle the
 * touch.
 */
export const trackTouchesProps: ViewProps = {
  onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
    lastPosition = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    for (const listener of listeners) listener();
    return false;
  },
};
