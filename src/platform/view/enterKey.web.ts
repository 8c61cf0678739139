import { Keyboard, type TextInputProps } from 'react-native';

/** No keys of their own, but those that the browser draws. */
export const isByFinger = matchMedia('(pointer: coarse)').matches;

/**
 * Whoever writes at a computer sends with the Enter key, and begins a new line with Shift. The key also ends the choice
 * of Chinese characters: then it is not meant.
 */
export const enterSends = (send: () => void): Pick<TextInputProps, 'onKeyPress'> => ({
  onKeyPress: (event) => {
    const { key, keyCode, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    // Safari has already ended the choice by then, and only tells it by this number.
    if (key !== 'Enter' || shiftKey || isComposing || keyCode === 229) return;
    event.preventDefault();
    send();
  },
});

/** Whoever has a keyboard of their own goes on from the field; without one, the key puts the drawn one away. */
export const enterKeepsCursor: Pick<TextInputProps, 'blurOnSubmit'> = isByFinger ? {} : { blurOnSubmit: false };

/** It would only take the cursor away from those who have keys. */
export const putKeyboardAway = (): void => {
  if (isByFinger) Keyboard.dismiss();
};
