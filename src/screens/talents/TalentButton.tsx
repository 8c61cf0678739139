import { ActivityIndicator, StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { TalentTheme } from './talentTheme';

/** On narrower screens, the longest label only fits in the smaller text. */
const MIN_WIDTH_FOR_LARGE_TEXT = 375;

interface Props {
  theme: TalentTheme;
  label: string;
  icon: IconName;
  /** Set this for the most important button. The others only have an outline. */
  filled?: boolean;
  /** Set this for an outlined button beside a filled one, so that both have the same size. */
  isLarge?: boolean;
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** Button in the colour of the talent's level. */
export function TalentButton({ theme, label, icon, filled, isLarge, busy = false, disabled = false, onPress }: Props) {
  const { width, textScale, isNarrow } = useScreenSize();
  const textColor = filled ? theme.onButton : theme.text;
  const hasLargeText = filled || (isLarge && width / textScale >= MIN_WIDTH_FOR_LARGE_TEXT);
  const colorStyle = filled
    ? { backgroundColor: colors[theme.buttonBackground] }
    : { borderColor: colors[theme.border] };
  return (
    <Touchable
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={disabled || busy}
      pressEffect={filled ? theme.buttonPressed : theme.softBackground}
      style={[
        styles.button,
        filled ? styles.filled : styles.outlined,
        isLarge && styles.filled,
        colorStyle,
        (disabled || busy) && styles.waiting,
      ]}
      onPress={onPress}
    >
      {busy ? (
        <ActivityIndicator size={18} color={colors[textColor]} />
      ) : (
        // On narrow screens, hide the icon, so that there is enough room for the label.
        !isNarrow && <Icon name={icon} size={hasLargeText ? 22 : 18} color={textColor} strokeWidth={2} />
      )}
      <AppText kind={hasLargeText ? 'button' : 'body'} strong={!hasLargeText} color={textColor} numberOfLines={1}>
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
    borderWidth: 1,
    borderColor: colors.transparent,
    borderRadius: radius.full,
  },
  outlined: { paddingHorizontal: space.l },
  filled: { flex: 1, minHeight: 52, paddingHorizontal: space.xs },
  waiting: { opacity: 0.6 },
});
