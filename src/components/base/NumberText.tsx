import { use } from 'react';
import { StyleSheet, Text, type TextProps } from 'react-native';

import { fitFontSize, TEXT_FONT } from '../../platform/view/fonts';
import { colors, numberTypography, typography, type Color } from '../tokens';
import { MaxFontScaleContext } from './MaxFontScaleContext';

interface Props extends TextProps {
  /** `l` is for the most important number of a screen: use it only once there. */
  size?: keyof typeof numberTypography;
  color?: Color;
}

/**
 * Draws an amount, a count or a countdown. All digits are equally wide, so that nothing shifts while a number changes.
 */
export function NumberText({ size = 's', color = 'text', style, ...props }: Props) {
  const isMissing = props.children === MISSING;
  return (
    <Text
      maxFontSizeMultiplier={use(MaxFontScaleContext)}
      // Shrink a long amount instead of cutting it off: if only ¥128 of ¥12800 were visible, the user would read a
      // wrong amount.
      adjustsFontSizeToFit
      numberOfLines={1}
      style={[
        numberTypography[size],
        styles.figure,
        FONT_SIZES[size],
        isMissing && DASH_STYLES[size],
        { color: colors[color] },
        style,
      ]}
      {...props}
    />
  );
}

/** Shown instead of an unknown number. */
const MISSING = '—';

/** Returns the style for the dash of an unknown number: the font and size of normal text, not of numbers. */
const getDashStyle = (kind: keyof typeof typography) => ({
  fontFamily: TEXT_FONT,
  fontSize: typography[kind].fontSize,
});
const DASH_STYLES = {
  l: getDashStyle('heading'),
  m: getDashStyle('title'),
  s: getDashStyle('body'),
  xs: getDashStyle('body'),
};

const getFontSize = (size: keyof typeof numberTypography) => ({
  fontSize: fitFontSize(numberTypography[size].fontSize),
});
const FONT_SIZES = { l: getFontSize('l'), m: getFontSize('m'), s: getFontSize('s'), xs: getFontSize('xs') };

const styles = StyleSheet.create({ figure: { flexShrink: 0 } });
