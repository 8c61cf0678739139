import type { TextInputInstance, TextInputProps } from 'react-native';

/**
 * For a field that grows with its text. Empty on phones: such a field starts with one line there, and `numberOfLines`
 * would limit its height.
 */
export const startWithOneLineProps: Pick<TextInputProps, 'numberOfLines'> = {};

/** Does nothing: on phones, the field grows by itself. */
export const fitHeightToText: (field: TextInputInstance) => void = () => {};
