import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, radius, space, type Color } from '../tokens';

/** How many wait unread; draws nothing when none do. */
export function Badge({ count }: { count?: number }) {
  if (!count || count < 0) return null;
  return (
    <View style={styles.badge}>
      <AppText strong color="onAccent" maxFontSizeMultiplier={1} style={styles.count}>
        {count > 99 ? '99+' : count}
      </AppText>
    </View>
  );
}

const TONES = {
  accent: ['accentSoft', 'accentText'],
  success: ['successSoft', 'success'],
  warning: ['warningSoft', 'warning'],
  danger: ['dangerSoft', 'danger'],
  info: ['infoSoft', 'info'],
  neutral: ['sunken', 'textSoft'],
} satisfies Record<string, [ground: Color, words: Color]>;

/** A word on how something stands: open, paid, under review. */
export function Tag({ label, tone = 'neutral' }: { label: string; tone?: keyof typeof TONES }) {
  const [ground, words] = TONES[tone];
  return (
    <View style={[styles.tag, { backgroundColor: colors[ground] }]}>
      <AppText kind="caption" strong color={words} numberOfLines={1}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    minWidth: 18,
    height: 18,
    paddingHorizontal: space.xs,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.badge,
  },
  count: { fontSize: 10, lineHeight: 13 },
  tag: { alignSelf: 'flex-start', paddingHorizontal: 6, paddingVertical: space.xxs, borderRadius: radius.s - 2 },
});
