import { Keyboard, type TextInputProps } from 'react-native';

/** For a field of several lines: on phones the key begins a new one. */
export const enterSends = (_send: () => void): Pick<TextInputProps, 'onKeyPress'> => ({});

/** For a field of one line: on phones the key also puts the keyboard away. */
export const enterKeepsCursor: Pick<TextInputProps, 'blurOnSubmit'> = {};

/** So that people see what they have asked for. */
export const putKeyboardAway = (): void => Keyboard.dismiss();
