import type { TextInputInstance, TextInputProps } from 'react-native';

/** For a field that grows with its words. Phones begin with one line by themselves, and take a number for the most. */
export const oneLineAtFirst: Pick<TextInputProps, 'numberOfLines'> = {};

/** Phones do. */
export const growToWords: (field: TextInputInstance) => void = () => {};
