import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Amount } from '../../../components/figures/Amount';
import { space } from '../../../components/tokens';
import type { ShopOrder } from '../../../services/navigation/routeRecords';

/** Shows the label "合计" (total): next to a quantity, an amount alone would look like the price of one piece. */
export const OrderTotal = ({ order, size }: { order: ShopOrder; size?: 'm' }) => (
  <View style={styles.total}>
    <AppText kind="small" color="textSoft">
      合计
    </AppText>
    <Amount size={size} value={order.totalPrice} />
  </View>
);

const styles = StyleSheet.create({
  total: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
});
