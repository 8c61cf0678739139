import { TextInput, type HostInstance, type ViewInstance } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';

/**
 * Focuses a text field and opens the keyboard. On Android, the "back" gesture closes the keyboard but keeps the focus.
 * Only a new focus opens the keyboard again.
 */
export function focusInput(field: Pick<HostInstance, 'blur' | 'focus'> | null): void {
  if (!KeyboardController.isVisible()) field?.blur();
  field?.focus();
}

/**
 * Opens the keyboard if the focused field is in this layer. Call this when the layer has opened: Android shows no
 * keyboard for a field that got the focus before the layer was visible.
 */
export function openKeyboardInLayer(layer: ViewInstance | null): void {
  const field = TextInput.State.currentlyFocusedInput();
  // React Native's elements have the DOM's `contains`, but its types don't include it.
  if (field && (layer as unknown as Node | null)?.contains(field as unknown as Node)) focusInput(field);
}
