import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius } from '../tokens';

interface Props {
  /** Read by screen readers: the button itself shows only a plus sign. */
  label: string;
  size?: number;
  /**
   * Sets the position of the button, for example over a pressable card. In the JSX, put the button after the card, not
   * inside it: otherwise, screen readers couldn't reach the button separately.
   */
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** Round plus button that adds an item, for instance to the shopping cart. */
export const AddButton = ({ label, size = 32, style, onPress }: Props) => (
  <Touchable
    accessibilityLabel={label}
    visibleSize={size}
    style={[styles.button, { width: size, height: size }, style]}
    onPress={onPress}
  >
    <Icon name="plus" size={size * 0.64} color="onAccent" strokeWidth={2.25} />
  </Touchable>
);

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
});
