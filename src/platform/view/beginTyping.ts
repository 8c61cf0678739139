import { Keyboard, type HostInstance } from 'react-native';

/**
 * Puts the cursor into a field. Android's way back takes the keyboard away and leaves the cursor: only a new one brings
 * the keyboard again.
 */
export function beginTyping(field: Pick<HostInstance, 'blur' | 'focus'> | null): void {
  if (!Keyboard.isVisible()) field?.blur();
  field?.focus();
}
