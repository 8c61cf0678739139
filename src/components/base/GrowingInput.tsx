import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, type TextInputInstance, type TextStyle } from 'react-native';

import { fitHeightToText, startWithOneLineProps } from '../../platform/view/growingField';
import { Input, type InputProps } from './Input';

/** A text field that starts with one line and grows with its text, up to the `maxHeight` of its style. */
export function GrowingInput({ ref, style, ...props }: InputProps) {
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => input.current!);
  // Render again when the window width changes, since the text may then need more or fewer lines.
  useWindowDimensions();
  useLayoutEffect(() => fitHeightToText(input.current!));
  return <Input ref={input} multiline style={[styles.grows, style]} {...startWithOneLineProps} {...props} />;
}

const styles = StyleSheet.create({ grows: { fieldSizing: 'content' } as TextStyle });
