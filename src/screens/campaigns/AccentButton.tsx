import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { Touchable } from '../../components/base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';

interface Props {
  label: string;
  /** Of several in a list, which this is: for those who hear the screen. */
  about?: string;
  /** The campaign's own colour, or that of an order which runs already. */
  color: 'coral' | 'rose' | 'running';
  large?: boolean;
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** The next step of a campaign, in its colour. */
export const AccentButton = ({ label, about, color, large, busy = false, disabled = false, onPress }: Props) => (
  <Touchable
    accessibilityLabel={label}
    labelSuffix={about}
    aria-busy={busy}
    disabled={disabled || busy}
    style={[styles.button, { backgroundColor: colors[color] }, large && styles.large, disabled && !busy && styles.off]}
    onPress={onPress}
  >
    {busy ? (
      <Spinner color="onAccent" />
    ) : (
      <AppText kind={large ? 'button' : 'title'} color={color === 'running' ? 'onAccent' : 'onGold'}>
        {label}
      </AppText>
    )}
  </Touchable>
);

const styles = StyleSheet.create({
  button: {
    minHeight: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderRadius: radius.full,
  },
  large: { minHeight: 52 },
  off: { opacity: 0.5 },
});
