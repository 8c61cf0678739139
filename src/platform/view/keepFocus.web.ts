import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

import { byKeyboard } from './lostFocus.web';

/** For a button that belongs to a field: without it, a browser takes the cursor away at the very press. */
export const keepFocus = { onMouseDown: (event: { preventDefault: () => void }) => event.preventDefault() };

/** For one that goes when it is pressed: whoever pressed it by a key would stand nowhere. */
export function backToField(field: RefObject<TextInput | null>): void {
  if (byKeyboard()) field.current?.focus();
}
