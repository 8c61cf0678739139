import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { colors, radius, type Color } from '../tokens';

interface Props {
  count?: number;
  /** A line around it that parts it from the icon or picture below. */
  onIcon?: boolean;
}

/** How many wait unread; draws nothing when none do. */
export function Badge({ count, onIcon }: Props) {
  if (!count || count < 0) return null;
  return (
    <View style={[styles.badge, onIcon && styles.onIcon]}>
      <Figure size="xs" color="onAccent" maxFontSizeMultiplier={1} style={styles.count}>
        {count > 99 ? '99+' : count}
      </Figure>
    </View>
  );
}

/** Something is new, whatever the number. */
export const Dot = () => <View style={styles.dot} />;

const TONES = {
  accent: ['accentSoft', 'accentText'],
  success: ['successSoft', 'success'],
  warning: ['warningSoft', 'warning'],
  danger: ['dangerSoft', 'danger'],
  info: ['infoSoft', 'info'],
  cyan: ['cyanSoft', 'cyan'],
  violet: ['violetSoft', 'violet'],
  neutral: ['sunken', 'textSoft'],
  /** What is given on top: points, a deal, a distinction. */
  gold: ['ticket', 'onGold'],
  /** The one among others that is chosen. */
  lit: ['lit', 'text'],
  /** On a picture, whatever it shows; `bright` for what is to be seen first. */
  ink: ['ink', 'onInk'],
  bright: ['gold', 'onGold'],
} satisfies Record<string, [ground: Color, words: Color]>;

export type Tone = keyof typeof TONES;

/** A word on how something stands: open, paid, under review. */
export function Tag({ label, tone = 'neutral' }: { label: string; tone?: Tone }) {
  const [ground, words] = TONES[tone];
  return (
    <View style={styles.place}>
      <View style={[styles.tag, { backgroundColor: colors[ground] }]}>
        <AppText kind="caption" color={words} numberOfLines={1} style={styles.word}>
          {label}
        </AppText>
      </View>
    </View>
  );
}

/** Beside the title of a page that shows examples. */
export const SampleTag = () => <Tag label="示例" tone="warning" />;

const HEIGHT = 20;
const LINE = 2;

const styles = StyleSheet.create({
  badge: {
    minWidth: HEIGHT,
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: radius.full,
    backgroundColor: colors.danger,
  },
  onIcon: {
    minWidth: HEIGHT + 2 * LINE,
    height: HEIGHT + 2 * LINE,
    borderWidth: LINE,
    borderColor: colors.card,
  },
  count: { fontSize: 13, lineHeight: 20 },
  dot: { width: 8, height: 8, borderRadius: radius.full, backgroundColor: colors.danger },
  // In a column it takes the whole width, in a row it stands as the row has it; the tag itself is as wide as its word.
  place: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center' },
  tag: {
    flexShrink: 1,
    minHeight: HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: 6,
  },
  word: { fontWeight: '500' },
});
