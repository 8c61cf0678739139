/*
 * Draws a shop's photo, name, rating, sales, distance and points ratio on a card that overlaps a
 * coloured band. It keeps no state: the figures come from `shop`, while `detail` and `loading`
 * decide what replaces a ratio that isn't there.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Amount } from '../../components/figures/Amount';
import { NumberSkeleton } from '../../components/page/Skeleton';
import { colors, radius, shadow, space } from '../../components/tokens';
import { pointsText } from '../../domains/shops/pointsText';
import { Open } from '../../domains/shops/ShopCard';
import { Stars } from '../../domains/shops/Stars';
import { withDecimals } from '../../services/formats/money';
import { formatProfitRatioPct } from '../../services/shops/format';
import type { ShopSummary } from '../../services/shops/shop';
import type { ShopPublicDetail } from './useShopDetail';

/**
 * `detail` is only tested for presence here. Undefined details with `loading` false mean that
 * there is nothing to tell whether the shop has a ratio.
 */
interface Props {
  shop: ShopSummary;
  detail: ShopPublicDetail | undefined;
  loading: boolean;
}

/** The shop at a glance, half on the coloured head of the page. */
export function ShopHero({ shop, detail, loading }: Props) {
  // The type check below lets a ratio of 0 appear as a figure, where a truthiness test would treat
  // it as missing. Without a number, the card shows a skeleton while loading, the text from
  // `pointsText` if there are details, and a dash otherwise.
  const ratio = shop.offlineProfitRatio;
  // The band comes before the card, so the card is painted over it. Swapping the two would put the
  // colour on top of the photo.
  return (
    <View>
      <View style={styles.ground} />
      <Card unpadded style={styles.card}>
        <Picture uri={shop.image} placeholder="xdianpu" style={styles.picture} />
        <View style={styles.foot}>
          <AppText kind="heading" numberOfLines={1}>
            {shop.name}
          </AppText>
          <View style={styles.sides}>
            <View style={styles.words}>
              <View style={styles.line}>
                <Stars />
                <NumberText size="xs">{withDecimals(shop.rating, 1)}</NumberText>
                <AppText kind="small" color="textSoft">
                  月售 {shop.sales}
                </AppText>
              </View>
              <View style={styles.line}>
                <Open />
                <AppText kind="small" color="textSoft">
                  {withDecimals(shop.distance, 2)}km
                </AppText>
              </View>
            </View>
            <View style={styles.points}>
              <AppText kind="small" color="textSoft">
                积分比
              </AppText>
              {typeof ratio === 'number' ? (
                <Amount value={formatProfitRatioPct(ratio)} unit="%" size="l" color="accentText" />
              ) : loading ? (
                <NumberSkeleton size="l" widthFactor={1.5} color="accentText" />
              ) : (
                <AppText strong>{detail ? pointsText(ratio) : '—'}</AppText>
              )}
            </View>
          </View>
        </View>
      </Card>
    </View>
  );
}

/**
 * The band starts 1 above the container and is 73 high, so it ends 72 below the container's top,
 * behind the 168 high picture. Its negative sides cancel a parent's padding of `space.l` and must
 * change with it. `words` may shrink, so that long sales or distance texts wrap instead of pushing
 * the points off the card.
 */
const styles = StyleSheet.create({
  // Wider than the page's content, so that it joins the head above it.
  ground: {
    position: 'absolute',
    top: -1,
    left: -space.l,
    right: -space.l,
    height: 73,
    backgroundColor: colors.accent,
  },
  card: { marginTop: space.xs, padding: space.s, ...shadow.float },
  picture: { height: 168, borderRadius: radius.m },
  foot: { gap: space.xs, paddingTop: space.m, paddingHorizontal: space.s, paddingBottom: space.s },
  sides: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  words: { flexShrink: 1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6 },
  points: { flexDirection: 'row', alignItems: 'baseline', gap: space.xs },
});
