/*
 * Draws a placeholder for a product list in two columns, with four empty cards and no data.
 */
import { StyleSheet, View } from 'react-native';

import { Skeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';

/**
 * The cards in the second column are 324 high instead of 300, so the rows are staggered. The lower
 * cards are fainter. The numbers also serve as keys, so they must differ within each array.
 */
export const ProductsSkeleton = () => (
  <Skeleton>
    <View style={styles.columns}>
      {[0, 24].map((taller) => (
        <View key={taller} style={styles.column}>
          {[1, 0.6].map((opacity) => (
            <View key={opacity} style={[styles.card, { opacity, height: 300 + taller }]} />
          ))}
        </View>
      ))}
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m },
  column: { flex: 1, gap: space.s },
  card: { borderRadius: radius.m, backgroundColor: colors.skeleton },
});
