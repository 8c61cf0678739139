import { AccessibilityInfo, type HostInstance } from 'react-native';

/** Moves the focus of the screen reader, or of the keyboard, to a text that has just appeared. */
export const moveAccessibilityFocus = (view: unknown): void =>
  AccessibilityInfo.sendAccessibilityEvent(view as HostInstance, 'focus');
