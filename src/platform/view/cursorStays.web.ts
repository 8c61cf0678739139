import type { TextInputProps } from 'react-native';

/**
 * For a field that groups what is typed: a browser would put the cursor behind it all, and the next digit with it. It
 * stays before the same signs, whatever blanks have come between them.
 */
export const cursorStays: Pick<TextInputProps, 'onChange'> = {
  onChange: ({ target }) => {
    const field = target as unknown as HTMLInputElement;
    const behind = field.value.slice(field.selectionEnd ?? undefined).replace(/\s/g, '').length;
    queueMicrotask(() => {
      const rest = new RegExp(`(\\s*\\S){${behind}}$`).exec(field.value)?.[0] ?? '';
      const place = field.value.length - rest.length;
      field.setSelectionRange(place, place);
    });
  },
};
