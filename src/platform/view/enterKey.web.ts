import { Keyboard, type TextInputProps } from 'react-native';

/** Whether the user types on the screen, not on a real keyboard. */
export const isTouchDevice = matchMedia('(pointer: coarse)').matches;

/**
 * Returns props for a field in which the Enter key sends, and Shift+Enter starts a new line. Enter also confirms
 * Chinese characters while the user is typing them: then it doesn't send.
 */
export const getSubmitOnEnterProps = (send: () => void): Pick<TextInputProps, 'onKeyPress'> => ({
  onKeyPress: (event) => {
    const { key, keyCode, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    // In Safari, `isComposing` is already `false` when Enter confirms Chinese characters. This Enter can only be
    // recognised by its key code 229.
    if (key !== 'Enter' || shiftKey || isComposing || keyCode === 229) return;
    event.preventDefault();
    send();
  },
});

/**
 * With a real keyboard, the field keeps the focus after Enter. On a touch screen, Enter closes the on-screen keyboard.
 */
export const keepFocusOnEnterProps: Pick<TextInputProps, 'blurOnSubmit'> = isTouchDevice ? {} : { blurOnSubmit: false };

/**
 * Closes the on-screen keyboard. Does nothing with a real keyboard, because the text field would only lose the focus.
 */
export const dismissKeyboard = (): void => {
  if (isTouchDevice) Keyboard.dismiss();
};
