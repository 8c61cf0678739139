import type { TextInputProps, TextStyle } from 'react-native';

/**
 * Browsers offer to save what is typed into any password field, whatever it says of that, and fill it in by themselves the next
 * time: a payment password would pay once more. So what is not to be remembered is a text that shows dots.
 */
export const unsaved = <Field extends TextInputProps>(field: Field): Field =>
  field.secureTextEntry && field.autoComplete === 'off'
    ? { ...field, secureTextEntry: false, autoCorrect: false, spellCheck: false, style: [field.style, DOTS] }
    : field;

const DOTS = { WebkitTextSecurity: 'disc' } as TextStyle;
