/*
 * Draws a short label on a rounded ground, with an optional icon in the color of the words.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import type { Tone } from '../../../components/controls/Badge';
import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space, type Color } from '../../../components/tokens';

/**
 * Pairs a soft ground with a stronger color for the words. The type is partial, so a tone may be
 * left out here, and lookups must handle undefined.
 */
const LOOKS: Partial<Record<Tone, [ground: Color, words: Color]>> = {
  info: ['infoSoft', 'info'],
  accent: ['accentSoft', 'accentText'],
  warning: ['warningSoft', 'warning'],
  cyan: ['cyanSoft', 'cyan'],
  success: ['successSoft', 'success'],
  danger: ['dangerSoft', 'danger'],
};

/** Where an order came from, and how it stands: the first that is looked for on it. */
export function Pill({ label, tone, icon }: { label: string; tone: Tone; icon?: GlyphName }) {
  // Tones without an entry, such as "neutral", get the sunken ground and soft text.
  const [ground, words] = LOOKS[tone] ?? ['sunken', 'textSoft'];
  return (
    <View style={[styles.pill, { backgroundColor: colors[ground] }]}>
      {icon && <Icon name={icon} size={16} color={words} />}
      <AppText kind="small" strong color={words} numberOfLines={1}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    borderRadius: radius.full,
  },
});
