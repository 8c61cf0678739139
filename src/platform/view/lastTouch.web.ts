import type { ViewProps } from 'react-native';

import type { Spot } from './lastTouch';

let last: Spot | undefined;

const note = ({ clientX, clientY }: PointerEvent) => {
  // In a wide window the app stands in the middle.
  last = { x: clientX - document.body.getBoundingClientRect().left, y: clientY };
};
addEventListener('pointerdown', note, true);
addEventListener('pointerup', note, true);

export const lastTouch = () => last;

export const hearTouches: ViewProps = {};
