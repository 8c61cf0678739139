/*
 * Shows a sentence beside an icon on a tinted ground, in one of three kinds that set icon and
 * colours together.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { colors, radius, space, type Color } from '../../../components/tokens';

/**
 * The satisfies clause checks the icon and colour names but keeps the exact keys. So kind accepts
 * just these three, and a further entry would extend it by itself.
 */
const KINDS = {
  success: { icon: 'xchenggong', ground: 'successSoft', words: 'success' },
  warning: { icon: 'alert', ground: 'warningSoft', words: 'warning' },
  danger: { icon: 'clear', ground: 'dangerSoft', words: 'danger' },
} satisfies Record<string, { icon: IconName; ground: Color; words: Color }>;

/** One sentence on how things stand. */
export function Banner({ kind, text }: { kind: keyof typeof KINDS; text: string }) {
  // These are names of tokens: Icon and AppText take them as they are, while the ground needs its
  // value from colors.
  const { icon, ground, words } = KINDS[kind];
  return (
    <View accessibilityLiveRegion="polite" style={[styles.banner, { backgroundColor: colors[ground] }]}>
      <Icon name={icon} size={20} color={words} strokeWidth={2} />
      <AppText strong color={words} style={styles.words}>
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
  },
  words: { flex: 1 },
});
