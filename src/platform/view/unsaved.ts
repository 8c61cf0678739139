import type { TextInputProps } from 'react-native';

/** For secrets that nobody is to remember: phones keep to what a field says of that. */
export const unsaved = <Field extends TextInputProps>(field: Field): Field => field;
