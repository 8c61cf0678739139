import { Pressable, StyleSheet, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

import { TOUCH_SIZE } from './tokens';

export interface TouchableProps extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  /** The drawn size, when it is smaller than a finger: the touch area grows to 44 points around it. */
  drawnSize?: number;
}

/** Anything that is pressed: it answers the finger at once. */
export function Touchable({ style, drawnSize = TOUCH_SIZE, ...props }: TouchableProps) {
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={Math.max(0, (TOUCH_SIZE - drawnSize) / 2)}
      style={({ pressed }) => [styles.touchable, style, pressed && styles.pressed]}
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  // Browsers take a press for lost when it selects words.
  touchable: { userSelect: 'none' } as ViewStyle,
  pressed: { opacity: 0.6 },
});
