import { StyleSheet, Text, type TextProps } from 'react-native';

import { GROWTH } from '../../hooks/useScreenSize';
import { fitting } from '../../platform/view/fonts';
import { colors, figures, type Color } from '../tokens';

interface Props extends TextProps {
  /** `l` once on a screen. */
  size?: keyof typeof figures;
  color?: Color;
}

/** What is counted: amounts, counts, countdowns. Digits keep their width, so that nothing jumps while they change. */
export function Figure({ size = 's', color = 'text', style, ...props }: Props) {
  return (
    <Text
      maxFontSizeMultiplier={GROWTH}
      // A sum that is cut reads as a smaller one.
      adjustsFontSizeToFit
      numberOfLines={1}
      style={[figures[size], styles.figure, SIZES[size], { color: colors[color] }, style]}
      {...props}
    />
  );
}

const sized = (size: keyof typeof figures) => ({ fontSize: fitting(figures[size].fontSize) });
const SIZES = { l: sized('l'), m: sized('m'), s: sized('s'), xs: sized('xs') };

const styles = StyleSheet.create({ figure: { flexShrink: 0 } });
