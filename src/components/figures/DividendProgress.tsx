import { StyleSheet, View } from 'react-native';

import { colors, ignoreForcedColors, space } from '../tokens';

interface Props {
  /** Number of instalments that the user has received. */
  paid: number;
  total?: number;
  /** Whether the background is cyan. */
  onCyan?: boolean;
}

/**
 * Shows how much of a dividend right (分红权) the user has received: one segment for each instalment. Received instalments
 * are coloured. On white, the next one has a border.
 */
export function DividendProgress({ paid, total = 33, onCyan }: Props) {
  const lit = { backgroundColor: onCyan ? colors.gold : colors.ember };
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={`共${total}期，已分红${paid}期`} style={styles.row}>
      {Array.from({ length: total }, (_, index) => (
        <View
          key={index}
          style={[styles.light, onCyan && styles.onCyan, index < paid && lit, index === paid && !onCyan && styles.next]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.xxs },
  light: { ...ignoreForcedColors, flex: 1, height: 8, borderRadius: 2, backgroundColor: colors.skeleton },
  onCyan: { backgroundColor: colors.onCyanFaint },
  next: { borderWidth: 1.5, borderColor: colors.ember },
});
