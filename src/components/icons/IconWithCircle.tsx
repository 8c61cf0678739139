/*
 * Lays an icon over a pastel circle of the same size, passing size, colour and line width on to
 * `Icon`.
 */
import { StyleSheet, View } from 'react-native';

import { pastelColors, radius } from '../tokens';
import type { IconProps } from './getSvgProps';
import { Icon } from './Icon';

export type PastelColor = keyof typeof pastelColors;

interface Props extends Pick<IconProps, 'name' | 'size' | 'color' | 'strokeWidth'> {
  circleColor?: PastelColor;
}

/** An icon with a pastel circle behind it, for a link to another part of the app. */
export function IconWithCircle({ size = 34, circleColor = 'peach', color = 'ink', strokeWidth = 1.5, name }: Props) {
  // The outer view has the size of the icon alone. The circle is positioned absolutely, 5 beyond
  // the right and bottom edges, so it takes no space in the layout; it comes first so that the
  // icon is painted over it.
  return (
    <View style={{ width: size, height: size }}>
      <View
        style={[
          styles.light,
          { width: size, height: size, right: -5, bottom: -5, backgroundColor: pastelColors[circleColor] },
        ]}
      />
      <View>
        <Icon name={name} size={size} color={color} strokeWidth={strokeWidth} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ light: { position: 'absolute', borderRadius: radius.full } });
