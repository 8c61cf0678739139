import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Gradient } from '../../components/base/Gradient';
import { Picture } from '../../components/base/Picture';
import { Tag } from '../../components/controls/Badge';
import { pointsText } from '../../components/shops/pointsText';
import { Stars } from '../../components/shops/Stars';
import { radius, space } from '../../components/tokens';
import type { ShopSummary } from '../../services/shops/shop';

/** The shop at a glance, half on the coloured head of the page. */
export function ShopHero({ shop }: { shop: ShopSummary }) {
  return (
    <View>
      <Gradient name="shop" style={styles.ground} />
      <Card style={styles.card}>
        <Picture uri={shop.image} placeholder="xdianpu" style={styles.picture} />
        <View style={styles.words}>
          <AppText kind="title" numberOfLines={1}>
            {shop.name}
          </AppText>
          <View style={styles.line}>
            <Stars />
            <AppText kind="small" strong>
              {shop.rating.toFixed(1)}
            </AppText>
            <AppText kind="small" color="textSoft" numberOfLines={1}>
              · 月售 {shop.sales}
            </AppText>
          </View>
          <View style={styles.line}>
            <Tag label="营业中" tone="success" />
            <AppText kind="small" color="textSoft">
              {shop.distance.toFixed(2)}km
            </AppText>
          </View>
          <View style={styles.line}>
            <AppText kind="small" color="textSoft">
              积分比
            </AppText>
            <AppText kind="small" strong color="accentText">
              {pointsText(shop.offlineProfitRatio)}
            </AppText>
          </View>
        </View>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  // Wider than the page's content, so that it joins the head above it.
  ground: { position: 'absolute', top: -1, left: -space.l, right: -space.l, height: 72 },
  card: { flexDirection: 'row', gap: space.l, marginTop: space.s },
  picture: { width: 104, height: 104, borderRadius: radius.m },
  words: { flex: 1, justifyContent: 'space-between' },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs + space.xxs },
});
