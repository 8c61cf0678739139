import type { GestureResponderEvent, ViewProps } from 'react-native';

export interface Spot {
  x: number;
  y: number;
}

let last: Spot | undefined;
const listeners = new Set<() => void>();

/** Where a finger touched the app last. */
export const lastTouch = () => last;

/** Calls back at each touch, until the returned function is called. */
export function onTouch(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** For the view around everything: it hears of each touch, and leaves it to what lies under the finger. */
export const hearTouches: ViewProps = {
  onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
    last = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    for (const listener of listeners) listener();
    return false;
  },
};
