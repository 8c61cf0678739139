import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import type { IconName } from '../icons/iconShapes';
import { colors, radius } from '../tokens';

interface Props {
  uri?: string | null;
  name?: string;
  size?: number;
  /** Whether the avatar is square, as for shops and groups. Users have a round avatar. */
  square?: boolean;
  /** Shown if there is no image, or if it fails to load. */
  letter?: string;
  /** Icon that is shown if there is neither an image nor a letter. */
  placeholder?: IconName;
}

/** Joins several emojis into one, such as a family. */
const ZERO_WIDTH_JOINER = '\u200d';

/** Whether the character only changes the emoji before it, such as its skin colour. */
function isEmojiModifier(character: string): boolean {
  const code = character.codePointAt(0)!;
  return code === 0xfe0f || (code >= 0x1f3fb && code <= 0x1f3ff);
}

/** Whether the text is half of a flag: a flag emoji consists of two such characters. */
function isHalfFlag(text: string): boolean {
  const code = text.codePointAt(0)!;
  return text.length === 2 && code >= 0x1f1e6 && code <= 0x1f1ff;
}

/**
 * Returns the first letter or character of a name, for an avatar without an image. An emoji is returned as a whole,
 * even if it consists of several characters.
 */
export function initialLetter(name: string): string {
  const [first = '?', ...others] = name.trim();
  let letter = first;
  for (const character of others) {
    const isFlag = isHalfFlag(letter) && isHalfFlag(character);
    if (
      character !== ZERO_WIDTH_JOINER &&
      !isEmojiModifier(character) &&
      !letter.endsWith(ZERO_WIDTH_JOINER) &&
      !isFlag
    )
      break;
    letter += character;
  }
  return letter.toUpperCase();
}

export function Avatar({ uri, name, size = 44, square, letter, placeholder = square ? 'xdianpu' : 'xwode' }: Props) {
  const shape = { width: size, height: size, borderRadius: square ? radius.m : radius.full };
  const character = letter && (
    <AppText strong maxFontSizeMultiplier={1} style={{ fontSize: size * 0.36, lineHeight: size * 0.5 }}>
      {letter}
    </AppText>
  );
  if (!uri && character) {
    return (
      <View accessibilityRole={name ? 'image' : undefined} accessibilityLabel={name} style={[styles.letter, shape]}>
        {character}
      </View>
    );
  }
  const fallback = character && (
    <View aria-hidden style={[styles.letter, shape]}>
      {character}
    </View>
  );
  return <Picture uri={uri} label={name} placeholder={placeholder} fallback={fallback} style={shape} />;
}

const styles = StyleSheet.create({
  letter: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.lit },
});
