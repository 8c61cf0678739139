/*
 * Shows who paid an order, and shares the lookup of the name with other code that needs it as
 * plain text.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Avatar } from '../../components/lists/Avatar';
import { space } from '../../components/tokens';

/**
 * The camel-case field wins; the one with an underscore is read when the first gives an empty
 * text. Callers choose their own placeholder: `ConsumerInfo` shows a dash, the refund dialog adds
 * nothing.
 */
export const getConsumerNameOrEmpty = (order: ShopOfflineOrder): string =>
  readText(order.consumerNickname) || readText(order.consumer_nickname);

/** Avatar and name of the customer who has paid an order. */
export function ConsumerInfo({ order, size = 24 }: { order: ShopOfflineOrder; size?: number }) {
  // Without a picture in either field, no avatar is drawn and the name moves to the start of the
  // row.
  const picture = readText(order.consumerAvatar) || readText(order.consumer_avatar);
  return (
    <View style={styles.consumer}>
      {picture !== '' && <Avatar uri={picture} size={size} />}
      <AppText strong numberOfLines={2} style={styles.name}>
        {getConsumerNameOrEmpty(order) || '-'}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  consumer: { flexShrink: 1, maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flexShrink: 1 },
});
