import { use } from 'react';
import { StyleSheet, Text, type TextInstance, type TextProps, type TextStyle } from 'react-native';

import { AVOID_SHORT_LAST_LINE, TEXT_FONT } from '../../platform/view/fonts';
import { colors, MAX_LONG_TEXT_SCALE, typography, type Color } from '../tokens';
import { keepDatesOnOneLine } from './keepDatesOnOneLine';
import { MaxFontScaleContext } from './MaxFontScaleContext';

interface Props extends TextProps {
  kind?: keyof typeof typography;
  color?: Color;
  strong?: boolean;
  center?: boolean;
  /**
   * Whether this is a long text to read. Such texts may grow further with the user's font size than labels and buttons.
   */
  isLongText?: boolean;
  ref?: React.Ref<TextInstance>;
}

/** Draws text in one of the app's text styles and colours. Use it instead of React Native's `Text`. */
export function AppText({
  kind = 'body',
  color = 'text',
  strong,
  center,
  isLongText,
  style,
  children,
  ...props
}: Props) {
  const maxFontScale = use(MaxFontScaleContext);
  return (
    <Text
      maxFontSizeMultiplier={isLongText ? MAX_LONG_TEXT_SCALE : maxFontScale}
      style={[
        styles.text,
        typography[kind],
        { color: colors[color] },
        strong && styles.strong,
        center && styles.center,
        style,
      ]}
      {...props}
    >
      {keepDatesOnOneLine(children)}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: { fontFamily: TEXT_FONT, ...AVOID_SHORT_LAST_LINE } as TextStyle,
  strong: { fontWeight: '600' },
  center: { textAlign: 'center' },
});
