import { Keyboard, type TextInputProps } from 'react-native';

/** For a multi-line field. Empty on phones, where the Enter key starts a new line. */
export const submitOnEnter = (_send: () => void): Pick<TextInputProps, 'onKeyPress'> => ({});

/** For a single-line field. Empty on phones, where the Enter key also closes the keyboard. */
export const keepFocusOnEnterProps: Pick<TextInputProps, 'blurOnSubmit'> = {};

export const dismissKeyboard = (): void => Keyboard.dismiss();
