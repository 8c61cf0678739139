import type { ScrollViewInstance } from 'react-native';

/** Fingers scroll by themselves. Returns how to stop. */
export const dragToScroll =
  (_view: ScrollViewInstance | null, _pageInSight: () => number): (() => void) =>
  () => {};
