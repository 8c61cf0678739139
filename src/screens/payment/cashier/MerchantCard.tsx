import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { Picture } from '../../../components/base/Picture';
import { radius, space } from '../../../components/tokens';
import type { Counter } from './usePayMerchant';

/** Who gets the money. */
export function MerchantCard({ counter: { merchant, name, takesCoupons } }: { counter: Counter }) {
  return (
    <Gradient name="shop" style={styles.card}>
      <Picture uri={merchant.store_avatar} placeholder="xdianpu" label={name} style={styles.avatar} />
      <View style={styles.words}>
        <AppText kind="title" color="onAccent" numberOfLines={1}>
          {name}
        </AppText>
        <AppText kind="small" color="onDark">
          {takesCoupons ? '向该商家使用消费券付款' : '向该商家付款（仅支持微信或支付宝）'}
        </AppText>
      </View>
    </Gradient>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l, borderRadius: radius.l },
  avatar: { width: 52, height: 52, borderRadius: radius.full },
  words: { flex: 1, gap: space.xxs },
});
