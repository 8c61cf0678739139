import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, ownColors, radius, space, type Color } from '../tokens';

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
  /** Not yet known to others. */
  ink: ['ink', 'onInk'],
} satisfies Record<string, [ground: Color, words: Color]>;

export type Tone = keyof typeof TONES;

interface TagProps {
  label: string;
  tone?: Tone;
  icon?: GlyphName;
}

/** A word on how something stands: open, paid, under review. */
export function Tag({ label, tone = 'neutral', icon }: TagProps) {
  const [ground, words] = TONES[tone];
  return (
    <View style={styles.place}>
      <View style={[styles.tag, { backgroundColor: colors[ground] }]}>
        {icon && <Icon name={icon} size={12} color={words} strokeWidth={2} />}
        <AppText kind="caption" color={words} numberOfLines={1} style={styles.word}>
          {label}
        </AppText>
      </View>
    </View>
  );
}

const PILLS = {
  ink: ['ink', 'onInk'],
  white: ['card', 'text'],
  /** What is to be seen first. */
  bright: ['gold', 'onGold'],
  running: ['accentText', 'onAccent'],
  success: ['success', 'onAccent'],
  danger: ['danger', 'onAccent'],
  over: ['textSoft', 'onAccent'],
  /** Part of a bright head, and of a dark one. */
  glow: ['glow', 'onGold'],
  shade: ['shade', 'onAccent'],
} satisfies Record<string, [ground: Color, words: Color]>;

interface PillProps {
  label: string;
  tone?: keyof typeof PILLS;
  /** A light before the word. */
  light?: boolean;
  /** On a picture that is no larger than a thumb. */
  small?: boolean;
}

/** How something stands, on its photograph or on a coloured head. Within a white card it is a `Tag`. */
export function Pill({ label, tone = 'ink', light, small }: PillProps) {
  const [ground, words] = PILLS[tone];
  return (
    <View style={[styles.pill, small && styles.smallPill, { backgroundColor: colors[ground] }]}>
      {light && <View style={styles.light} />}
      <AppText kind={small ? 'caption' : 'small'} strong color={words} numberOfLines={1}>
        {label}
      </AppText>
    </View>
  );
}

/** Beside the title of a page that shows examples. */
export const SampleTag = () => <Tag label="示例" tone="warning" />;

const HEIGHT = 20;
const LINE = 2;

const styles = StyleSheet.create({
  badge: {
    ...ownColors,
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
  dot: { ...ownColors, width: 8, height: 8, borderRadius: radius.full, backgroundColor: colors.danger },
  // In a column it takes the whole width, in a row it stands as the row has it; the tag itself is as wide as its word.
  place: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center' },
  tag: {
    flexShrink: 1,
    minHeight: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 6,
    borderRadius: 6,
  },
  word: { flexShrink: 1, fontWeight: '500' },
  pill: {
    alignSelf: 'flex-start',
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
  },
  smallPill: { minHeight: 24, paddingHorizontal: 6 },
  light: { width: 8, height: 8, borderRadius: radius.full, backgroundColor: colors.ember },
});
