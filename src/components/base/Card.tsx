import { StyleSheet, View, type ViewProps } from 'react-native';

import { colors, radius, shadow, space } from '../tokens';

/** A white sheet on the page that holds what belongs together. */
export function Card({ style, flush, ...props }: ViewProps & { flush?: boolean }) {
  return <View style={[styles.card, !flush && styles.padded, style]} {...props} />;
}

const styles = StyleSheet.create({
  card: { backgroundColor: colors.card, borderRadius: radius.l, ...shadow.card },
  padded: { padding: space.l },
});
