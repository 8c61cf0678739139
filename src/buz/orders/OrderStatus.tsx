/*
 * Draws the status of an order as a small pill, whose colours and check mark depend on whether the
 * status code means paid.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { statusTextByCode } from './offlineOrderFormats';

/**
 * Compared with the status after `readText`, so this has to stay a string.
 */
const PAID = '1';

/** Shows the status of an order, with a check mark if it is paid. */
export function OrderStatus({
  order: { orderStatus },
  fallbackText = '-',
}: {
  order: ShopOfflineOrder;
  fallbackText?: string;
}) {
  // Depends on the code rather than on the displayed text, so rewording a status doesn't affect
  // the check mark.
  const isPaid = readText(orderStatus) === PAID;
  // `||` also replaces an empty text, so the pill and its accessibility label have words for a
  // code that has none.
  const text = statusTextByCode(orderStatus) || fallbackText;
  return (
    <View accessible accessibilityLabel={`订单状态，${text}`} style={[styles.status, isPaid && styles.paid]}>
      {isPaid && <Icon name="check" size={16} color="success" strokeWidth={2.5} />}
      <AppText kind="small" strong color={isPaid ? 'success' : 'textSoft'}>
        {text}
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
