import type { TextInputProps } from 'react-native';

/** For a field of several lines: on phones the key begins a new one. */
export const enterSends = (_send: () => void): Pick<TextInputProps, 'onKeyPress'> => ({});
