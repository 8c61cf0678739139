import { StyleSheet, Text, type TextStyle } from 'react-native';

import { NumberText } from '../base/NumberText';
import type { SpokenNumberTextProps } from './SpokenNumberText';

/**
 * Browsers read each part of a text separately and ignore an accessibility label on it, so the spoken text is added as
 * invisible text.
 */
export const SpokenNumberText = ({ spokenText, children, ...props }: SpokenNumberTextProps) => (
  <NumberText {...props}>
    <Text aria-hidden>{children}</Text>
    <Text style={styles.unseen}>{spokenText}</Text>
  </NumberText>
);

const styles = StyleSheet.create({
  unseen: {
    position: 'absolute',
    width: 1,
    height: 1,
    overflow: 'hidden',
    clipPath: 'inset(50%)',
    userSelect: 'none',
  } as TextStyle,
});
