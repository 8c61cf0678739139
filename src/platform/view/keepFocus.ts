import type { RefObject } from 'react';
import type { ScrollViewProps, TextInputInstance, ViewProps } from 'react-native';

/**
 * For a button that belongs to a text field. Empty on phones, where pressing a button doesn't take the focus from the
 * field.
 */
export const keepFocusProps: ViewProps = {};

/**
 * Moves the focus of a keyboard user to the text field. Call this when a button next to the field disappears because it
 * was pressed. Does nothing on phones, where the field keeps the focus.
 */
export const refocusForKeyboardUser = (_field: RefObject<TextInputInstance | null>): void => {};

/**
 * For a field in which the user continues to type after a request, for example because the password was wrong. Does
 * nothing on phones, where the keyboard stays open.
 */
export const refocusIfLost = (_field: RefObject<TextInputInstance | null>): void => {};

/**
 * For a list below a text field. While the keyboard is open, a tap still presses a row, and dragging closes the
 * keyboard.
 */
export const listBelowFieldProps: Pick<ScrollViewProps, 'keyboardShouldPersistTaps' | 'keyboardDismissMode'> = {
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: 'on-drag',
};
