import { AccessibilityInfo, type HostInstance } from 'react-native';

/** Takes those who hear the screen, or go through it by keys, to words that have come. */
export const moveFocus = (to: unknown): void => AccessibilityInfo.sendAccessibilityEvent(to as HostInstance, 'focus');
