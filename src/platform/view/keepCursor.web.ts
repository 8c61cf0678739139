import type { TextInputProps } from 'react-native';

/**
 * For a field that adds spaces between digits, such as a card number. Browsers would move the cursor to the end of the
 * text, so this puts it back before the same digit. After the Delete key, the cursor is placed behind a space, so that
 * the next press deletes a digit.
 */
export const keepCursorProps: Pick<TextInputProps, 'onChange'> = {
  onChange: ({ target, nativeEvent }) => {
    const field = target as unknown as HTMLInputElement;
    const charactersAfterCursor = field.value.slice(field.selectionEnd ?? undefined).replace(/\s/g, '').length;
    const isForwardDelete = (nativeEvent as unknown as InputEvent).inputType === 'deleteContentForward';
    const character = isForwardDelete ? '\\S\\s*' : '\\s*\\S';
    queueMicrotask(() => {
      const rest = new RegExp(`(${character}){${charactersAfterCursor}}$`).exec(field.value)?.[0] ?? '';
      const position = field.value.length - rest.length;
      field.setSelectionRange(position, position);
    });
  },
};
