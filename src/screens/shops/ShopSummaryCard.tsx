/*
 * Shows the main facts of a shop on a raised card at the top of its page, with a coloured band
 * behind the upper part. The values come from the merged `shop`, so they can change once the
 * details arrive. Only the points ratio has its own loading and missing states, chosen with the
 * help of `detail` and `loading`.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Amount } from '../../components/figures/Amount';
import { NumberSkeleton } from '../../components/page/Skeleton';
import { colors, radius, shadow, space } from '../../components/tokens';
import { DecorativeStars } from '../../domains/shops/DecorativeStars';
import { formatPointsRatio } from '../../domains/shops/formatPointsRatio';
import { OpenBadge } from '../../domains/shops/ShopCard';
import { formatDecimals } from '../../services/formats/money';
import type { ShopSummary } from '../../services/shops/shop';
import { formatProfitRatioPct } from '../../services/shops/shopFormats';
import type { ShopPublicDetail } from './useShopDetail';

/**
 * `detail` supplies no figures here; its presence tells a shop without a ratio from one whose
 * details aren't available.
 */
interface Props {
  shop: ShopSummary;
  detail: ShopPublicDetail | undefined;
  loading: boolean;
}

/** Card with the shop's photo, rating and points. Its upper part lies on the coloured header. */
export function ShopSummaryCard({ shop, detail, loading }: Props) {
  // Four cases follow. A number, including 0, is shown as a percentage, even while the details are
  // loading. Without one, a skeleton appears during loading. After that, loaded details give the
  // text for a missing ratio, and a failed load gives a dash, since nothing is known about the
  // ratio.
  const ratio = shop.offlineProfitRatio;
  // The band is positioned absolutely and takes no space, so the card starts at the top of the
  // container as if the band weren't there. It must stay the first child to remain behind the
  // card.
  return (
    <View>
      <View style={styles.background} />
      <Card unpadded style={styles.card}>
        <Picture uri={shop.image} placeholder="xdianpu" style={styles.picture} />
        <View style={styles.foot}>
          <AppText kind="heading" numberOfLines={1}>
            {shop.name}
          </AppText>
          <View style={styles.sides}>
            <View style={styles.words}>
              <View style={styles.line}>
                <DecorativeStars />
                <NumberText size="xs">{formatDecimals(shop.rating, 1)}</NumberText>
                <AppText kind="small" color="textSoft">
                  月售 {shop.sales}
                </AppText>
              </View>
              <View style={styles.line}>
                <OpenBadge />
                <AppText kind="small" color="textSoft">
                  {formatDecimals(shop.distance, 2)}km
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
                <AppText strong>{detail ? formatPointsRatio(ratio) : '—'}</AppText>
              )}
            </View>
          </View>
        </View>
      </Card>
    </View>
  );
}

/**
 * From -1, a height of 73 takes the band to 72 below the container's top, so its lower edge is
 * hidden behind the picture. The 1 at the top overlaps the header. `-space.l` mirrors the side
 * padding in `ShopSimpleDetail`; if only one of them changed, the band would end short of the
 * screen's edges or reach past them. `flexShrink` makes the words wrap before they crowd out the
 * ratio.
 */
const styles = StyleSheet.create({
  // Extends beyond the padding of the page, so that the colour joins the header without a gap.
  background: {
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
