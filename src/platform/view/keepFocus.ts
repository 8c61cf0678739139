import type { RefObject } from 'react';
import type { ScrollViewProps, TextInputInstance, ViewProps } from 'react-native';

/** For a button that belongs to a field: on phones pressing it leaves the cursor where it is. */
export const keepFocus: ViewProps = {};

/** For one that goes when it is pressed. On phones the cursor is then where it was. */
export const backToField = (_field: RefObject<TextInputInstance | null>): void => {};

/** For one that people go on filling in after a wait. On phones they have keys on the screen. */
export const regainFocus = (_field: RefObject<TextInputInstance | null>): void => {};

/** For a list that may have a field above it: a tap reaches its row while somebody types, and a drag ends the typing. */
export const belowField: Pick<ScrollViewProps, 'keyboardShouldPersistTaps' | 'keyboardDismissMode'> = {
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: 'on-drag',
};
