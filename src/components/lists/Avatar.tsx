import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import type { IconName } from '../icons/iconShapes';
import { colors, radius } from '../tokens';

interface Props {
  uri?: string | null;
  name?: string;
  size?: number;
  /** Whether the avatar is square, as for shops. Users and groups have a round avatar. */
  square?: boolean;
  /** Shown if there is no image, or if it fails to load. */
  letter?: string;
  /** Icon that is shown if there is neither an image nor a letter. */
  placeholder?: IconName;
}

/**
 * Matches the first character of a name. An emoji counts as one character, even if it consists of several, such as a
 * flag, a family or a hand with a skin colour.
 */
const FIRST_CHARACTER = /^(?:[\u{1f1e6}-\u{1f1ff}]{2}|.)(?:[\u{1f3fb}-\u{1f3ff}]|\ufe0f|\u200d.)*/u;

/** Returns the first letter of a name, for an avatar without an image. */
export const initialLetter = (name: string): string => FIRST_CHARACTER.exec(name.trim())?.[0].toUpperCase() ?? '?';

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
