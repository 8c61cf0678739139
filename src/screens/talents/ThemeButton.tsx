/*
 * Draws a rounded button whose colours come from the talent theme. The flag filled picks one of
 * two looks: a solid ground with the theme's onPrimary words, or an outline with the theme's own
 * colour for words. The theme holds names of colours, which are looked up in colors wherever a
 * real value is needed.
 */
import { ActivityIndicator, StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { TalentTheme } from './talentTheme';

interface Props {
  theme: TalentTheme;
  label: string;
  icon: IconName;
  /** For the next step; the others are outlined. */
  filled?: boolean;
  /** Beside a filled one, and as large. */
  wide?: boolean;
  /**
   * Blocks presses and fades the button like disabled, but also puts a spinner in place of the
   * icon. The label stays.
   */
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** A button in the colour of the talent's level. */
export function ThemeButton({ theme, label, icon, filled, wide, busy = false, disabled = false, onPress }: Props) {
  const { isNarrow } = useScreenSize();
  const words = filled ? theme.onPrimary : theme.words;
  // Kept apart from the shared styles because it depends on the theme. A wide outlined button
  // still gets its border from here and from styles.outlined; it takes only flex, the height of 52
  // and the smaller padding from styles.filled, which holds no colour.
  const look = filled ? { backgroundColor: colors[theme.primary] } : { borderColor: colors[theme.line] };
  return (
    <Touchable
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={disabled || busy}
      pressEffect={filled ? theme.pressed : theme.soft}
      style={[
        styles.button,
        filled ? styles.filled : styles.outlined,
        wide && styles.filled,
        look,
        (disabled || busy) && styles.waiting,
      ]}
      onPress={onPress}
    >
      {busy ? (
        <ActivityIndicator size={18} color={colors[words]} />
      ) : (
        // On a narrower screen a button gives up its icon before its words.
        !isNarrow && <Icon name={icon} size={filled ? 22 : 18} color={words} strokeWidth={2} />
      )}
      <AppText kind={filled ? 'button' : 'body'} strong={!filled} color={words} numberOfLines={1}>
        {label}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.full,
  },
  outlined: { paddingHorizontal: space.l, borderWidth: 1 },
  filled: { flex: 1, minHeight: 52, paddingHorizontal: space.s },
  waiting: { opacity: 0.6 },
});
