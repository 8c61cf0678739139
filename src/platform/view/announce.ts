import { AccessibilityInfo } from 'react-native';

/** Tells people who listen to the screen what others see at a glance; it waits for what is being said. */
export const announce = (words: string): void =>
  AccessibilityInfo.announceForAccessibilityWithOptions(words, { queue: true });
