/*
 * Turns a list of shops into cards and gives each shop with an id a way to its page. The list
 * first passes through a deferred value, then loses its duplicates, and only then becomes cards.
 * The skeleton shares the spacing of the cards, so the two can take each other's place.
 */
import { useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';

import { uniqueBy } from '../../api/core/fields';
import { FadeIn } from '../../components/base/FadeIn';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { radius, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { toShopSummary, type ShopItem } from '../../services/shops/shop';
import { ShopCard } from './ShopCard';

/** Only these shops are in the first render, so that they appear fast. The others follow right after. */
const INITIAL_COUNT = 3;

interface Props {
  shops: ShopItem[];
  showsPointsRatio?: boolean;
}

/** Shows shops as cards. A press opens the shop's page. */
export function ShopCardList({ shops, showsPointsRatio }: Props) {
  const navigation = useAppNavigation();
  // The short list applies to the first render only. When `shops` changes later, React first
  // renders with the previous list and then with the new one.
  const visibleShops = useDeferredValue(shops, shops.slice(0, INITIAL_COUNT));
  // Shops without an id get their position as the key, such as `row 3`, so they aren't taken for
  // duplicates of each other. `indexOf` compares objects, so it has to search the same list that
  // is rendered.
  const keyOf = (shop: ShopItem) => shop.id || `row ${visibleShops.indexOf(shop)}`;
  return (
    <FadeIn style={styles.cards}>
      {uniqueBy(visibleShops, keyOf).map((shop) => (
        <ShopCard
          key={keyOf(shop)}
          shop={shop}
          showsPointsRatio={showsPointsRatio}
          onPress={
            shop.id
              ? () => navigation.navigate('ShopSimpleDetail', { shopId: shop.id, shop: toShopSummary(shop) })
              : undefined
          }
        />
      ))}
    </FadeIn>
  );
}

/**
 * Four placeholder rows that fade towards the bottom. The opacity is also the React key, so no
 * value may occur twice. The block of 100 matches the large picture of ShopCard.
 */
export const ShopCardsSkeleton = ({ label }: { label?: string }) => (
  <Skeleton label={label}>
    <View style={styles.cards}>
      {[1, 0.8, 0.6, 0.4].map((opacity) => (
        <View key={opacity} style={[styles.pale, { opacity }]}>
          <SkeletonBlock width={100} height={100} borderRadius={radius.m} />
          <View style={styles.words}>
            <SkeletonBlock width={160} height={18} />
            <SkeletonBlock width={96} height={14} />
            <SkeletonBlock width={184} height={14} />
            <SkeletonBlock width={120} height={18} />
          </View>
        </View>
      ))}
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  cards: { gap: space.xl },
  pale: { flexDirection: 'row', gap: space.m },
  words: { flex: 1, justifyContent: 'space-between', paddingVertical: space.xs },
});
