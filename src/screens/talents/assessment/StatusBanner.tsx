/*
 * Draws a short status message whose look depends entirely on `kind`. One table supplies the icon
 * and both colours, so callers can't combine them wrongly.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { colors, radius, space, type Color } from '../../../components/tokens';

/**
 * `satisfies` checks the icon and colour names but keeps the exact keys. The `kind` prop takes its
 * type from these keys, so a new entry here is accepted there at once.
 */
const KINDS = {
  success: { icon: 'xchenggong', background: 'successSoft', textColor: 'success' },
  warning: { icon: 'alert', background: 'warningSoft', textColor: 'warning' },
  danger: { icon: 'clear', background: 'dangerSoft', textColor: 'danger' },
} satisfies Record<string, { icon: IconName; background: Color; textColor: Color }>;

/** Coloured box with an icon and a short message, such as 回答正确 (correct answer). */
export function StatusBanner({ kind, text }: { kind: keyof typeof KINDS; text: string }) {
  // Both colours are token names. The icon and the text take the name itself, while the background
  // has to be looked up in `colors`.
  const { icon, background, textColor } = KINDS[kind];
  return (
    <View accessibilityLiveRegion="polite" style={[styles.banner, { backgroundColor: colors[background] }]}>
      <Icon name={icon} size={20} color={textColor} strokeWidth={2} />
      <AppText strong color={textColor} style={styles.words}>
        {text}
      </AppText>
    </View>
  );
}

/**
 * A minimum height lets the box grow when a long text wraps.
 */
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
