import { StyleSheet, View, type ViewProps } from 'react-native';

import { colors, radius, shadow, space } from '../tokens';

/** A white box with rounded corners. Set `unpadded` for content that reaches the edges, such as rows. */
export function Card({ style, unpadded, ...props }: ViewProps & { unpadded?: boolean }) {
  return <View style={[styles.card, !unpadded && styles.padded, style]} {...props} />;
}

const styles = StyleSheet.create({
  card: { backgroundColor: colors.card, borderRadius: radius.l, ...shadow.card },
  padded: { padding: space.l },
});
