import { StyleSheet } from 'react-native';

import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconProps } from '../icons/vector';
import { colors, radius, TOUCH_SIZE } from '../tokens';

interface Props extends Omit<TouchableProps, 'children'>, Pick<IconProps, 'name' | 'size' | 'color' | 'filled'> {
  /** What it does, for those who hear the screen. */
  label: string;
  /** White on a dark disc, so that it is seen whatever the picture shows. */
  onPicture?: boolean;
}

/** An icon that is known without words: the heart, a way back, a cross. */
export function IconButton({ name, size = 24, color, filled, label, onPicture, disabled, style, ...props }: Props) {
  return (
    <Touchable
      accessibilityLabel={label}
      disabled={disabled}
      // On a coloured head a light ground would hide the light icon.
      feel={onPicture || ON_COLOURS.includes(color) ? 'fade' : 'sunken'}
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

const ON_COLOURS: IconProps['color'][] = ['onAccent', 'onInk', 'onDark'];

const styles = StyleSheet.create({
  button: {
    width: TOUCH_SIZE,
    height: TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  onPicture: { backgroundColor: colors.cameraShade },
});
