import { StyleSheet, Text, type TextStyle } from 'react-native';

import { Figure } from '../base/Figure';
import type { SpokenProps } from './Spoken';

/** Browsers read each piece of a text by itself, and let no text have another name: the words lie unseen beside it. */
export const Spoken = ({ words, children, ...props }: SpokenProps) => (
  <Figure {...props}>
    <Text aria-hidden>{children}</Text>
    <Text style={styles.unseen}>{words}</Text>
  </Figure>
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
