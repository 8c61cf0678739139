/*
 * Makes an element focusable by script but not by Tab, then focuses it without scrolling.
 */
import type { moveAccessibilityFocus as onPhones } from './moveAccessibilityFocus';

export const moveAccessibilityFocus: typeof onPhones = (view) => {
  const element = view as HTMLElement;
  element.tabIndex = -1;
  element.focus({ preventScroll: true });
};
