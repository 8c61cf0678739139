import type { RefObject } from 'react';
import type { ScrollViewProps, TextInputInstance } from 'react-native';

import { isUsingKeyboard } from './lostFocus.web';

/**
 * For a button that belongs to a text field. Without this, browsers take the focus from the field as soon as the mouse
 * button is down.
 */
export const keepFocusProps = { onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault() };

/**
 * Call this when a button next to a text field disappears because it was pressed. Moves the focus back to the field,
 * because a keyboard user would otherwise lose it.
 */
export function refocusForKeyboardUser(field: RefObject<TextInputInstance | null>): void {
  if (isUsingKeyboard()) field.current?.focus();
}

/** Focuses the field again if nothing has the focus. If an alert has opened in the meantime, the alert keeps it. */
export function refocusIfLost(field: RefObject<TextInputInstance | null>): void {
  if (document.activeElement === document.body) field.current?.focus();
}

/**
 * For a list below a text field. `keyboardDismissMode` is missing on purpose: browsers would also close the keyboard
 * when the list scrolls by itself.
 */
export const listBelowFieldProps: Pick<ScrollViewProps, 'keyboardShouldPersistTaps'> = {
  keyboardShouldPersistTaps: 'handled',
};
