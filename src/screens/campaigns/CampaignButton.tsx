import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { Touchable } from '../../components/base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';

interface Props {
  label: string;
  /**
   * Text that is added to the label for screen readers, such as the product's name. Set this if several buttons have
   * the same label.
   */
  labelSuffix?: string;
  /** `coral` and `rose` are the colours of the two campaigns. `running` is for an order that has already started. */
  color: 'coral' | 'rose' | 'running';
  large?: boolean;
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

export const CampaignButton = ({
  label,
  labelSuffix,
  color,
  large,
  busy = false,
  disabled = false,
  onPress,
}: Props) => (
  <Touchable
    accessibilityLabel={label}
    labelSuffix={labelSuffix}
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
