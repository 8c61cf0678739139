import type { ScrollView } from 'react-native';

/** Fingers scroll by themselves. Returns how to stop. */
export const dragToScroll =
  (_view: ScrollView | null, _pageInSight: () => number): (() => void) =>
  () => {};
