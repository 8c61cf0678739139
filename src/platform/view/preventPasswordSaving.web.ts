import type { TextInputProps, TextStyle } from 'react-native';

/**
 * Browsers offer to save every password, even with `autoComplete="off"`, and fill it in the next time. A payment
 * password that is filled in would confirm the next payment by itself. So a secret that must not be saved becomes a
 * text field that shows dots.
 */
export const preventPasswordSaving = <Field extends TextInputProps>(field: Field): Field =>
  field.secureTextEntry && field.autoComplete === 'off'
    ? { ...field, secureTextEntry: false, autoCorrect: false, spellCheck: false, style: [field.style, DOTS] }
    : field;

const DOTS = { WebkitTextSecurity: 'disc' } as TextStyle;
