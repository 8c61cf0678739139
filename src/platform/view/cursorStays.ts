import type { TextInputProps } from 'react-native';

/** For a field that groups what is typed: phones leave the cursor where it is. */
export const cursorStays: Pick<TextInputProps, 'onChange'> = {};
