import type { ViewProps } from 'react-native';

import type { TouchPosition } from './lastTouch';

let lastPosition: TouchPosition | undefined;

const rememberPosition = ({ clientX, clientY }: PointerEvent) => {
  // In a wide window, the app is in the middle, so subtract the space on its left.
  lastPosition = { x: clientX - document.body.getBoundingClientRect().left, y: clientY };
};
addEventListener('pointerdown', rememberPosition, true);
addEventListener('pointerup', rememberPosition, true);

export const getLastTouch = () => lastPosition;

export const trackTouchesProps: ViewProps = {};
