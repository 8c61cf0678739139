import type { GestureResponderEvent, ViewProps } from 'react-native';

export interface Spot {
  x: number;
  y: number;
}

let last: Spot | undefined;

/** Where a finger touched the app last. */
export const lastTouch = () => last;

/** For the view around everything: it hears of each touch, and leaves it to what lies under the finger. */
export const hearTouches: ViewProps = {
  onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) => {
    last = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    return false;
  },
};
