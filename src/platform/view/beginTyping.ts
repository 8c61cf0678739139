import { TextInput, type HostInstance, type ViewInstance } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';

/**
 * Puts the cursor into a field. Android's way back takes the keyboard away and leaves the cursor: only a new one brings
 * the keyboard again.
 */
export function beginTyping(field: Pick<HostInstance, 'blur' | 'focus'> | null): void {
  if (!KeyboardController.isVisible()) field?.blur();
  field?.focus();
}

/** For a layer that has just opened: Android shows no keyboard for a field that had the cursor before people saw it. */
export function goOnTyping(layer: ViewInstance | null): void {
  const field = TextInput.State.currentlyFocusedInput();
  // React Native gives its elements the browser's own ways to find each other, and doesn't name them in its types.
  if (field && (layer as unknown as Node | null)?.contains(field as unknown as Node)) beginTyping(field);
}
