import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, type TextInputInstance, type TextStyle } from 'react-native';

import { growToWords, oneLineAtFirst } from '../../platform/view/growingField';
import { Input, type InputProps } from './Input';

/** One line that grows with its words, as far as its `maxHeight` lets it; more of them scroll. */
export function GrowingInput({ ref, style, ...props }: InputProps) {
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => input.current!);
  // In another width, the words take other lines.
  useWindowDimensions();
  useLayoutEffect(() => growToWords(input.current!));
  return <Input ref={input} multiline style={[styles.grows, style]} {...oneLineAtFirst} {...props} />;
}

const styles = StyleSheet.create({ grows: { fieldSizing: 'content' } as TextStyle });
