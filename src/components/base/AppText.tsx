import { use } from 'react';
import { StyleSheet, Text, type TextInstance, type TextProps, type TextStyle } from 'react-native';

import { LAST_LINE, WORDS } from '../../platform/view/fonts';
import { colors, READING_GROWTH, typography, type Color } from '../tokens';
import { wholeDays } from './wholeDays';
import { WordGrowth } from './wordGrowth';

interface Props extends TextProps {
  kind?: keyof typeof typography;
  color?: Color;
  strong?: boolean;
  center?: boolean;
  /** Running text, which has the room to grow. */
  reading?: boolean;
  ref?: React.Ref<TextInstance>;
}

/** All words in the app: a size of the scale and a colour of the palette. */
export function AppText({ kind = 'body', color = 'text', strong, center, reading, style, children, ...props }: Props) {
  const growth = use(WordGrowth);
  return (
    <Text
      maxFontSizeMultiplier={reading ? READING_GROWTH : growth}
      style={[
        styles.words,
        typography[kind],
        { color: colors[color] },
        strong && styles.strong,
        center && styles.center,
        style,
      ]}
      {...props}
    >
      {wholeDays(children)}
    </Text>
  );
}

const styles = StyleSheet.create({
  words: { fontFamily: WORDS, ...LAST_LINE } as TextStyle,
  strong: { fontWeight: '600' },
  center: { textAlign: 'center' },
});
