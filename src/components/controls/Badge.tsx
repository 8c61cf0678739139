import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, ignoreForcedColors, radius, space, type Color } from '../tokens';

interface Props {
  count?: number;
  /** Adds a white border, which separates the badge from the icon or image behind it. */
  onIcon?: boolean;
}

/** Red badge with a number, such as the unread messages. Renders nothing if there are none. */
export function Badge({ count, onIcon }: Props) {
  if (!count || count < 0) return null;
  return (
    <View style={[styles.badge, onIcon && styles.onIcon]}>
      <NumberText size="xs" color="onAccent" maxFontSizeMultiplier={1} style={styles.count}>
        {count > 99 ? '99+' : count}
      </NumberText>
    </View>
  );
}

/** Red dot for something new or active, without a number. */
export const RedDot = () => <View style={styles.dot} />;

const TONES = {
  accent: ['accentSoft', 'accentText'],
  success: ['successSoft', 'success'],
  warning: ['warningSoft', 'warning'],
  danger: ['dangerSoft', 'danger'],
  info: ['infoSoft', 'info'],
  cyan: ['cyanSoft', 'cyan'],
  violet: ['violetSoft', 'violet'],
  neutral: ['sunken', 'textSoft'],
  /** For properties and extras, such as a category, a brand or points. */
  gold: ['ticket', 'onGold'],
  /** For the selected one of several items, such as the current shop. */
  lit: ['lit', 'text'],
  /** For what only its owner can see, such as a draft. */
  ink: ['ink', 'onInk'],
} satisfies Record<string, [background: Color, text: Color]>;

export type Tone = keyof typeof TONES;

interface TagProps {
  label: string;
  tone?: Tone;
  icon?: IconName;
}

/** Small coloured label, mostly for a status such as "已完成" (completed). */
export function Tag({ label, tone = 'neutral', icon }: TagProps) {
  const [background, text] = TONES[tone];
  return (
    <View style={styles.place}>
      <View style={[styles.tag, { backgroundColor: colors[background] }]}>
        {icon && <Icon name={icon} size={12} color={text} strokeWidth={2} />}
        <AppText kind="caption" color={text} numberOfLines={1} style={styles.word}>
          {label}
        </AppText>
      </View>
    </View>
  );
}

const PILLS = {
  ink: ['ink', 'onInk'],
  white: ['card', 'text'],
  /** For what the user should notice first. */
  bright: ['gold', 'onGold'],
  running: ['accentText', 'onAccent'],
  success: ['success', 'onAccent'],
  danger: ['danger', 'onAccent'],
  over: ['textSoft', 'onAccent'],
  /** For coloured headers: `glow` on a bright header, `shade` on a dark one. */
  glow: ['glow', 'onGold'],
  shade: ['shade', 'onAccent'],
} satisfies Record<string, [background: Color, text: Color]>;

interface PillProps {
  label: string;
  tone?: keyof typeof PILLS;
  /** Shows an orange dot before the label, for something that is going on right now. */
  hasDot?: boolean;
  /** Smaller, to fit on a thumbnail. */
  small?: boolean;
}

/** Status label for photos and coloured headers. On a white card, use `Tag` instead. */
export function Pill({ label, tone = 'ink', hasDot, small }: PillProps) {
  const [background, text] = PILLS[tone];
  return (
    <View style={[styles.pill, small && styles.smallPill, { backgroundColor: colors[background] }]}>
      {hasDot && <View style={styles.light} />}
      <AppText kind={small ? 'caption' : 'small'} strong color={text} numberOfLines={1}>
        {label}
      </AppText>
    </View>
  );
}

/** Tag "示例" (example) for the title of a page with sample data. */
export const SampleTag = () => <Tag label="示例" tone="warning" />;

const HEIGHT = 20;
const BORDER_WIDTH = 2;

const styles = StyleSheet.create({
  badge: {
    ...ignoreForcedColors,
    minWidth: HEIGHT,
    height: HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: radius.full,
    backgroundColor: colors.danger,
  },
  onIcon: {
    minWidth: HEIGHT + 2 * BORDER_WIDTH,
    height: HEIGHT + 2 * BORDER_WIDTH,
    borderWidth: BORDER_WIDTH,
    borderColor: colors.card,
  },
  count: { fontSize: 13, lineHeight: 20 },
  dot: { ...ignoreForcedColors, width: 8, height: 8, borderRadius: radius.full, backgroundColor: colors.danger },
  // Keeps the tag as wide as its text: a column layout would stretch it to the full width.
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
