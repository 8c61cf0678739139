import { ActivityIndicator, View, type ViewProps } from 'react-native';

import { colors, type Color } from '../tokens';

interface Props extends Pick<ViewProps, 'style'> {
  size?: number;
  color?: Color;
}

/** Something is on its way. What it is stands beside it in words, so screen readers pass over the drawing. */
export const Spinner = ({ size = 20, color = 'accent', style }: Props) => (
  <View aria-hidden style={style}>
    <ActivityIndicator size={size} color={colors[color]} />
  </View>
);
