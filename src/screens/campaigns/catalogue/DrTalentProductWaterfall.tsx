/*
 * Lays the products out in two columns of equal width, whose sizes are worked out from the width
 * of the screen.
 */
import { StyleSheet, View } from 'react-native';

import type { TalentProduct } from '../../../api/base/talentCampaigns';
import { space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { ProductCard, type ProductCardActions } from './ProductCard';

/**
 * Everything but the products is passed on to each card unchanged.
 */
interface Props extends ProductCardActions {
  products: TalentProduct[];
}

/**
 * Heights of the cover images, relative to their width. They differ, so that the cards of the two columns are
 * staggered.
 */
const COVER_HEIGHTS = [1, 1.12, 0.92];

export function DrTalentProductWaterfall({ products, ...actions }: Props) {
  const { width } = useScreenSize();
  // 3% of the width, kept between 8 and 12: a width of 320 gives 10, and 390 gives 12.
  const pad = Math.min(12, Math.max(8, Math.round(width * 0.03)));
  const gap = width < 340 ? 6 : 8;
  // What is left after both paddings and the gap, halved: for 390 that is (390 - 24 - 8) / 2 =
  // 179.
  const columnWidth = (width - 2 * pad - gap) / 2;
  // Three heights over two columns make neighbours differ: the left column gets 1, 0.92, 1.12 and
  // the right one 1.12, 1, 0.92.
  const cards = products.map((product, index) => (
    <ProductCard
      key={product.id}
      product={product}
      width={columnWidth}
      coverHeight={Math.round(columnWidth * COVER_HEIGHTS[index % COVER_HEIGHTS.length]!)}
      {...actions}
    />
  ));
  // Even indexes go left and odd ones right, so the products' order runs across the columns, row
  // by row.
  return (
    <View style={[styles.columns, { gap, paddingHorizontal: pad }]}>
      {[0, 1].map((side) => (
        <View key={side} style={{ width: columnWidth, gap }}>
          {cards.filter((_card, index) => index % 2 === side)}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ columns: { flexDirection: 'row', paddingBottom: space.m } });
