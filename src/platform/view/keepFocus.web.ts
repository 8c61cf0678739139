import type { RefObject } from 'react';
import type { ScrollViewProps, TextInputInstance } from 'react-native';

import { byKeyboard } from './lostFocus.web';

/** For a button that belongs to a field: without it, a browser takes the cursor away at the very press. */
export const keepFocus = { onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault() };

/** For one that goes when it is pressed: whoever pressed it by a key would stand nowhere. */
export function backToField(field: RefObject<TextInputInstance | null>): void {
  if (byKeyboard()) field.current?.focus();
}

/** Where it was lost to nothing at all, what people type would go nowhere. An alert that has come meanwhile keeps it. */
export function regainFocus(field: RefObject<TextInputInstance | null>): void {
  if (document.activeElement === document.body) field.current?.focus();
}

/** A browser would also end the typing when the list moves by itself. */
export const belowField: Pick<ScrollViewProps, 'keyboardShouldPersistTaps'> = { keyboardShouldPersistTaps: 'handled' };
