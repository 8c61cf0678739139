import type { TextInputProps } from 'react-native';

/** Browsers begin with two lines unless they are told. */
export const oneLineAtFirst: Pick<TextInputProps, 'numberOfLines'> = { numberOfLines: 1 };
