import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { statusTextByCode } from './shopOrderWords';

const PAID = '1';

/** How an order stands; a tick when its money is there. */
export function OrderStatus({ of: { orderStatus }, unknown = '-' }: { of: ShopOfflineOrder; unknown?: string }) {
  const isPaid = readText(orderStatus) === PAID;
  const words = statusTextByCode(orderStatus) || unknown;
  return (
    <View accessible accessibilityLabel={`订单状态，${words}`} style={[styles.status, isPaid && styles.paid]}>
      {isPaid && <Icon name="check" size={16} color="success" strokeWidth={2.5} />}
      <AppText kind="small" strong color={isPaid ? 'success' : 'textSoft'}>
        {words}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  status: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  paid: { paddingLeft: space.s, backgroundColor: colors.successSoft },
});
