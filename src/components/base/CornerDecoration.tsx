import { StyleSheet, View } from 'react-native';

import { Icon } from '../icons/Icon';
import type { Color } from '../tokens';

interface Props {
  size?: number;
  /** How far the decoration extends beyond the right and top edges of its parent. Negative values move it inwards. */
  overflow?: { right: number; top: number };
  opacity?: number;
  /** White by default. Use a warm colour on the dark `ink` background. */
  color?: Color;
}

/**
 * Draws a large, faint copy of the light from the app's logo in the corner of a coloured card or header. The parent
 * needs the style `overflow: 'hidden'`.
 */
export function CornerDecoration({
  size = 300,
  overflow = { right: size * 0.3, top: size * 0.2 },
  opacity = 0.5,
  color = 'card',
}: Props) {
  return (
    <View
      aria-hidden
      pointerEvents="none"
      style={[styles.light, { right: -overflow.right, top: -overflow.top, opacity }]}
    >
      <Icon name="light" size={size} color={color} filled strokeWidth={0} />
    </View>
  );
}

const styles = StyleSheet.create({ light: { position: 'absolute' } });
