import { StyleSheet, Text, type TextProps } from 'react-native';

import { WORDS } from '../../platform/view/fonts';
import { colors, typography, type Color } from '../tokens';

interface Props extends TextProps {
  kind?: keyof typeof typography;
  color?: Color;
  strong?: boolean;
  center?: boolean;
}

/** All words in the app: a size of the scale and a colour of the palette. */
export function AppText({ kind = 'body', color = 'text', strong, center, style, ...props }: Props) {
  return (
    <Text
      maxFontSizeMultiplier={1.4}
      style={[
        styles.words,
        typography[kind],
        { color: colors[color] },
        strong && styles.strong,
        center && styles.center,
        style,
      ]}
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  words: { fontFamily: WORDS },
  strong: { fontWeight: '600' },
  center: { textAlign: 'center' },
});
