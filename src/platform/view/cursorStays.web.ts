import type { TextInputProps } from 'react-native';

/**
 * For a field that groups what is typed: a browser would put the cursor behind it all, and the next digit with it. It
 * stays before the same signs, whatever blanks have come between them. Behind a blank the Delete key finds the next sign.
 */
export const cursorStays: Pick<TextInputProps, 'onChange'> = {
  onChange: ({ target, nativeEvent }) => {
    const field = target as unknown as HTMLInputElement;
    const behind = field.value.slice(field.selectionEnd ?? undefined).replace(/\s/g, '').length;
    const isDeletingOn = (nativeEvent as unknown as InputEvent).inputType === 'deleteContentForward';
    const sign = isDeletingOn ? '\\S\\s*' : '\\s*\\S';
    queueMicrotask(() => {
      const rest = new RegExp(`(${sign}){${behind}}$`).exec(field.value)?.[0] ?? '';
      const place = field.value.length - rest.length;
      field.setSelectionRange(place, place);
    });
  },
};
