import { ActivityIndicator, View, type ViewProps } from 'react-native';

import { colors, type Color } from '../tokens';

interface Props extends Pick<ViewProps, 'style'> {
  size?: number;
  color?: Color;
}

/** A loading indicator that screen readers ignore. Show a text next to it that says what is loading. */
export const Spinner = ({ size = 20, color = 'accent', style }: Props) => (
  <View aria-hidden style={style}>
    <ActivityIndicator size={size} color={colors[color]} />
  </View>
);
