import { use } from 'react';
import { StyleSheet, Text, type TextProps } from 'react-native';

import { fitting, WORDS } from '../../platform/view/fonts';
import { colors, figures, typography, type Color } from '../tokens';
import { WordGrowth } from './wordGrowth';

interface Props extends TextProps {
  /** `l` once on a screen. */
  size?: keyof typeof figures;
  color?: Color;
}

/** What is counted: amounts, counts, countdowns. Digits keep their width, so that nothing jumps while they change. */
export function Figure({ size = 's', color = 'text', style, ...props }: Props) {
  const isMissing = props.children === MISSING;
  return (
    <Text
      maxFontSizeMultiplier={use(WordGrowth)}
      // A sum that is cut reads as a smaller one.
      adjustsFontSizeToFit
      numberOfLines={1}
      style={[figures[size], styles.figure, SIZES[size], isMissing && DASHES[size], { color: colors[color] }, style]}
      {...props}
    />
  );
}

/** In place of what nobody knows. */
const MISSING = '—';

/** It is no figure: among words it looks like theirs. */
const dash = (kind: keyof typeof typography) => ({ fontFamily: WORDS, fontSize: typography[kind].fontSize });
const DASHES = { l: dash('heading'), m: dash('title'), s: dash('body'), xs: dash('body') };

const sized = (size: keyof typeof figures) => ({ fontSize: fitting(figures[size].fontSize) });
const SIZES = { l: sized('l'), m: sized('m'), s: sized('s'), xs: sized('xs') };

const styles = StyleSheet.create({ figure: { flexShrink: 0 } });
