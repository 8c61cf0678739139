/*
 * Shows whom the user is about to pay: the shop's picture and name on a gradient, with a line that
 * says whether coupons are accepted.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { Picture } from '../../../components/base/Picture';
import { colors, gradients, radius, space } from '../../../components/tokens';
import type { CashierShop } from './useCashierShop';

/**
 * The hint depends on takesCoupons alone, so it doesn't change with the amount or the user's
 * balance. A long name is cut after two lines.
 */
export function MerchantCard({ shop: { merchant, name, takesCoupons } }: { shop: CashierShop }) {
  return (
    <Gradient colors={[...gradients.counter]} style={styles.card}>
      <CornerDecoration size={150} overflow={{ right: 32, top: 40 }} opacity={0.16} />
      <Picture uri={merchant.store_avatar} placeholder="xdianpu" label={name} style={styles.avatar} />
      <View style={styles.words}>
        <AppText kind="button" color="onGold" numberOfLines={2}>
          {name}
        </AppText>
        <AppText kind="small" color="onGold" style={styles.hint}>
          {takesCoupons ? '向该商家使用消费券付款' : '向该商家付款（仅支持微信或支付宝）'}
        </AppText>
      </View>
    </Gradient>
  );
}

/**
 * Hiding the overflow clips the decoration at the rounded corner. The words take the width left
 * beside the picture, which makes long names wrap.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    overflow: 'hidden',
    padding: space.l,
    borderRadius: radius.l,
  },
  avatar: { width: 52, height: 52, borderRadius: radius.full, borderWidth: 2, borderColor: colors.card },
  words: { flex: 1, gap: space.xs },
  hint: { fontWeight: '500' },
});
