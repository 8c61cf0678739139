import { AccessibilityInfo } from 'react-native';

/** Makes the screen reader say a text, after what it is saying now. */
export const announce = (text: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
