import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, radius } from '../tokens';

interface Props {
  /** What is taken, for those who hear the screen. */
  label: string;
  size?: number;
  /** Its place: it lies over a card that is pressed itself, as its neighbour. */
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** Takes one of what it stands beside. */
export const AddButton = ({ label, size = 32, style, onPress }: Props) => (
  <Touchable
    accessibilityLabel={label}
    drawnSize={size}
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
