/*
 * Focuses text where it stands; -1 keeps it out of the Tab order.
 */
import type { moveFocus as move } from './moveFocus';

export const moveFocus: typeof move = (to) => {
  const words = to as HTMLElement;
  words.tabIndex = -1;
  words.focus({ preventScroll: true });
};
