import { StyleSheet } from 'react-native';

import { Touchable, type TouchableProps } from '../base/Touchable';
import type { IconProps } from '../icons/getSvgProps';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius } from '../tokens';

interface Props extends Omit<TouchableProps, 'children'>, Pick<IconProps, 'name' | 'size' | 'color' | 'filled'> {
  /** Read by screen readers, since the button shows no text. */
  label: string;
  /** White icon on a dark circle, readable on any image. */
  onPicture?: boolean;
}

/** Button with an icon that everybody knows, such as a heart, a back arrow or a cross. */
export function IconButton({ name, size = 24, color, filled, label, onPicture, disabled, style, ...props }: Props) {
  return (
    <Touchable
      accessibilityLabel={label}
      disabled={disabled}
      // Light icons fade while they are pressed: the light background `sunken` would hide them.
      pressEffect={onPicture || LIGHT_ICON_COLORS.includes(color) ? 'fade' : 'sunken'}
      style={[styles.button, onPicture && styles.onPicture, style]}
      {...props}
    >
      <Icon
        name={name}
        size={size}
        color={disabled ? 'idle' : (color ?? (onPicture ? 'onAccent' : 'ink'))}
        filled={filled}
      />
    </Touchable>
  );
}

const LIGHT_ICON_COLORS: IconProps['color'][] = ['onAccent', 'onInk', 'onDark'];

const styles = StyleSheet.create({
  button: {
    width: MIN_TOUCH_SIZE,
    height: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  onPicture: { backgroundColor: colors.cameraOverlay },
});
