import type { TextInputInstance, TextInputProps } from 'react-native';

/**
 * For a field that grows with its text. Empty on phones: fields start with one line there, and a number would be the
 * maximum.
 */
export const startWithOneLineProps: Pick<TextInputProps, 'numberOfLines'> = {};

/** Does nothing: on phones, the field grows by itself. */
export const fitHeightToText: (field: TextInputInstance) => void = () => {};
