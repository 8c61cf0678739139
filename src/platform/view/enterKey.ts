import { Keyboard, type TextInputProps } from 'react-native';

/**
 * Returns props for a multi-line field that sends its text when the user presses Enter. Empty on phones, where the
 * Enter key starts a new line.
 */
export const getSubmitOnEnterProps = (_send: () => void): Pick<TextInputProps, 'onKeyPress'> => ({});

/** For a single-line field. Empty on phones, where the Enter key also closes the keyboard. */
export const keepFocusOnEnterProps: Pick<TextInputProps, 'blurOnSubmit'> = {};

export const dismissKeyboard = (): void => Keyboard.dismiss();
