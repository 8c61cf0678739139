import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

export interface ArrowKeys {
  /** 1 moves the slider forwards, -1 moves it back. */
  onStep: (by: 1 | -1) => void;
  onEnd: () => void;
}

/** Does nothing: on phones, screen readers have their own gestures for sliders. */
export const useArrowKeys = (_slider: RefObject<ViewInstance | null>, _keys: ArrowKeys): void => {};
