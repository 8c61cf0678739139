import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import type { GlyphName } from '../icons/glyphs';
import { colors, radius } from '../tokens';

interface Props {
  uri?: string | null;
  name?: string;
  size?: number;
  /** People are round, shops and groups have corners. */
  square?: boolean;
  /** Stands there when there is no picture, or it doesn't come. */
  letter?: string;
  /** The same, where there is no name either. */
  placeholder?: GlyphName;
}

/** Joins the parts of one emoji. */
const JOINER = '\u200d';

/** Whether it only changes the emoji before it: its look, or the colour of its skin. */
function changesEmoji(sign: string): boolean {
  const code = sign.codePointAt(0)!;
  return code === 0xfe0f || (code >= 0x1f3fb && code <= 0x1f3ff);
}

/** Two of these signs make one flag. */
function isHalfFlag(text: string): boolean {
  const code = text.codePointAt(0)!;
  return text.length === 2 && code >= 0x1f1e6 && code <= 0x1f1ff;
}

/** The whole first sign of a name, for somebody without a picture. */
export function initialLetter(name: string): string {
  const [first = '?', ...others] = name.trim();
  let letter = first;
  for (const sign of others) {
    const isFlag = isHalfFlag(letter) && isHalfFlag(sign);
    if (sign !== JOINER && !changesEmoji(sign) && !letter.endsWith(JOINER) && !isFlag) break;
    letter += sign;
  }
  return letter.toUpperCase();
}

export function Avatar({ uri, name, size = 44, square, letter, placeholder = square ? 'xdianpu' : 'xwode' }: Props) {
  const shape = { width: size, height: size, borderRadius: square ? radius.m : radius.full };
  const sign = letter && (
    <AppText strong maxFontSizeMultiplier={1} style={{ fontSize: size * 0.36, lineHeight: size * 0.5 }}>
      {letter}
    </AppText>
  );
  if (!uri && sign) {
    return (
      <View accessibilityRole={name ? 'image' : undefined} accessibilityLabel={name} style={[styles.letter, shape]}>
        {sign}
      </View>
    );
  }
  const instead = sign && (
    <View aria-hidden style={[styles.letter, shape]}>
      {sign}
    </View>
  );
  return <Picture uri={uri} label={name} placeholder={placeholder} instead={instead} style={shape} />;
}

const styles = StyleSheet.create({
  letter: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.lit },
});
