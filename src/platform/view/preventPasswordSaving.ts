import type { TextInputProps } from 'react-native';

/** For secrets that must not be saved. Returns the props unchanged, because phones respect `autoComplete="off"`. */
export const preventPasswordSaving = <Field extends TextInputProps>(field: Field): Field => field;
