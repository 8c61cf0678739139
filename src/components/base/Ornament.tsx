import { StyleSheet, View } from 'react-native';

import { Icon } from '../icons/Icon';
import type { Color } from '../tokens';

interface Props {
  size?: number;
  /** How far it reaches over the corner at the upper right. */
  beyond?: { right: number; top: number };
  /** How much of it is seen. */
  strength?: number;
  /** White, but a warm one on ink. */
  color?: Color;
}

/** The logo's light, once, large and faint, in the corner of a coloured card or head, which must hide what stands over. */
export function Ornament({
  size = 300,
  beyond = { right: size * 0.3, top: size * 0.2 },
  strength = 0.5,
  color = 'card',
}: Props) {
  return (
    <View
      aria-hidden
      pointerEvents="none"
      style={[styles.light, { right: -beyond.right, top: -beyond.top, opacity: strength }]}
    >
      <Icon name="light" size={size} color={color} filled strokeWidth={0} />
    </View>
  );
}

const styles = StyleSheet.create({ light: { position: 'absolute' } });
