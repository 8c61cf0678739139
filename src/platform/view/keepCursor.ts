import type { TextInputProps } from 'react-native';

/**
 * For a field that adds spaces between digits, such as a card number. Empty on phones, where the cursor keeps its
 * place.
 */
export const keepCursorProps: Pick<TextInputProps, 'onChange'> = {};
