import type { RefObject } from 'react';
import type { ViewInstance } from 'react-native';

export interface ArrowKeys {
  /** Forwards by 1, or back by -1. */
  onStep: (by: 1 | -1) => void;
  onEnd: () => void;
}

/** Phones move a slider by their screen reader's own gestures. */
export const useArrowKeys = (_slider: RefObject<ViewInstance | null>, _keys: ArrowKeys): void => {};
