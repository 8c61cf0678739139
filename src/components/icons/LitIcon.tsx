import { StyleSheet, View } from 'react-native';

import { lights, radius } from '../tokens';
import { Icon } from './Icon';
import type { IconProps } from './vector';

export type Light = keyof typeof lights;

interface Props extends Pick<IconProps, 'name' | 'size' | 'color' | 'strokeWidth'> {
  light?: Light;
}

/** The way into another part of the app: ink lines, with a pale light low behind them. */
export function LitIcon({ size = 34, light = 'peach', color = 'ink', strokeWidth = 1.5, name }: Props) {
  return (
    <View style={{ width: size, height: size }}>
      <View
        style={[styles.light, { width: size, height: size, right: -5, bottom: -5, backgroundColor: lights[light] }]}
      />
      <View>
        <Icon name={name} size={size} color={color} strokeWidth={strokeWidth} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ light: { position: 'absolute', borderRadius: radius.full } });
