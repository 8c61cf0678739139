import type { ScrollViewInstance } from 'react-native';

/** Does nothing: on phones, the user scrolls with a finger. */
export const dragToScroll =
  (_view: ScrollViewInstance | null, _getVisiblePage: () => number): (() => void) =>
  () => {};
