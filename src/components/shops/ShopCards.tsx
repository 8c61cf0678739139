import { useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { summaryOf, type ShopItem } from '../../services/shops/shop';
import { colors, radius, space } from '../tokens';
import { ShopCard } from './ShopCard';

/** As many as a screen can show: they are drawn first, the others while the user looks at these. */
const FIRST = 6;

interface Props {
  shops: ShopItem[];
  showPoints?: boolean;
}

/** The shops of one load, each leading to its page. */
export function ShopCards({ shops, showPoints }: Props) {
  const navigation = useAppNavigation();
  const drawn = useDeferredValue(shops, shops.slice(0, FIRST));
  return (
    <View style={styles.cards}>
      {drawn.map((shop, index) => (
        <ShopCard
          key={shop.id || `row ${index}`}
          shop={shop}
          showPoints={showPoints}
          onPress={
            shop.id
              ? () => navigation.navigate('ShopSimpleDetail', { shopId: shop.id, shop: summaryOf(shop) })
              : undefined
          }
        />
      ))}
    </View>
  );
}

/** Keeps the place of cards that are on their way. */
export function ShopCardShadows() {
  return (
    <View aria-hidden style={styles.cards}>
      {[1, 2, 3, 4].map((card) => (
        <View key={card} style={styles.shadow}>
          <View style={styles.picture} />
          <View style={styles.words}>
            <View style={[styles.word, { width: '70%' }]} />
            <View style={[styles.word, { width: '45%' }]} />
            <View style={[styles.word, { width: '85%' }]} />
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: space.m },
  shadow: {
    flexDirection: 'row',
    gap: space.m,
    padding: space.s + space.xxs,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  picture: { width: 100, height: 100, borderRadius: radius.m, backgroundColor: colors.sunken },
  words: { flex: 1, gap: space.m, paddingVertical: space.s },
  word: { height: 14, borderRadius: radius.s, backgroundColor: colors.sunken },
});
