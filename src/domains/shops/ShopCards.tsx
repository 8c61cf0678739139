/*
 * Shows shops as a column of cards, together with the placeholder for the time before they arrive.
 * The shops are cut to a few for the first render, freed of duplicates by key, and given a press
 * handler only if they have an id to navigate with.
 */
import { useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';

import { uniqueBy } from '../../api/core/fields';
import { FadeIn } from '../../components/base/FadeIn';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { radius, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { summaryOf, type ShopItem } from '../../services/shops/shop';
import { ShopCard } from './ShopCard';

/** So many are drawn at once, the others while the user looks at these. */
const FIRST = 3;

interface Props {
  shops: ShopItem[];
  showPoints?: boolean;
}

/** The shops of one load, each leading to its page. */
export function ShopCards({ shops, showPoints }: Props) {
  const navigation = useAppNavigation();
  // With five shops, the first render has the first three and a second one, at lower priority, has
  // all five. Later changes of `shops` also arrive here one render late.
  const drawn = useDeferredValue(shops, shops.slice(0, FIRST));
  // The id identifies a shop, so a repeated id gives one card. Without an id the position in
  // `drawn` is used, counted before duplicates are removed; looking in `shops` could give -1 while
  // `drawn` still holds the former list.
  const keyOf = (shop: ShopItem) => shop.id || `row ${drawn.indexOf(shop)}`;
  return (
    <FadeIn style={styles.cards}>
      {uniqueBy(drawn, keyOf).map((shop) => (
        <ShopCard
          key={keyOf(shop)}
          shop={shop}
          showPoints={showPoints}
          onPress={
            shop.id
              ? () => navigation.navigate('ShopSimpleDetail', { shopId: shop.id, shop: summaryOf(shop) })
              : undefined
          }
        />
      ))}
    </FadeIn>
  );
}

/** Keeps the place of shops that are on their way. */
export const PaleShops = ({ label }: { label?: string }) => (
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

/**
 * `cards` serves both the real list and the placeholder, which keeps the gaps equal when one
 * replaces the other.
 */
const styles = StyleSheet.create({
  cards: { gap: space.xl },
  pale: { flexDirection: 'row', gap: space.m },
  words: { flex: 1, justifyContent: 'space-between', paddingVertical: space.xs },
});
