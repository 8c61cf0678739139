import { StyleSheet } from 'react-native';

import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconProps } from '../icons/vector';
import { radius, TOUCH_SIZE } from '../tokens';

interface Props extends Omit<TouchableProps, 'children'>, Pick<IconProps, 'name' | 'size' | 'color' | 'filled'> {
  /** What it does, for those who hear the screen. */
  label: string;
}

export function IconButton({ name, size = 22, color, filled, label, style, ...props }: Props) {
  return (
    <Touchable accessibilityLabel={label} style={[styles.button, style]} {...props}>
      <Icon name={name} size={size} color={color} filled={filled} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: TOUCH_SIZE,
    height: TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
});
