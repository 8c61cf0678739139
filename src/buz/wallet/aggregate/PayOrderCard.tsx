/*
 * Draws a payment order as a card that reacts to presses as a whole. The order is only displayed,
 * and the caller decides through `onPress` what a press does. Channel and status become coloured
 * tags by way of `payOrderLabels`, so the card and the detail screen name a status alike.
 */
import { StyleSheet, View } from 'react-native';

import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { space } from '../../../components/tokens';
import { ReceiptRow } from '../../../domains/money/ReceiptRow';
import type { AggregatePayOrder } from '../../../services/wallet/aggregateOrders';
import { getChannelTag, getStatusTag } from './payOrderLabels';

/**
 * Expects an order already mapped by `mapRowToOrder`, not a raw row from the server. Only a paid
 * order has its amount in the full text colour; with other statuses it is softer, so money not
 * received stands out less. The remark has a row only if there is one.
 */
interface Props {
  order: AggregatePayOrder;
  onPress: () => void;
}

/** A WeChat or Alipay payment, drawn like a receipt. */
export const PayOrderCard = ({ order, onPress }: Props) => (
  <Touchable pressEffect="shrink" onPress={onPress}>
    <Card style={styles.card}>
      <View style={styles.head}>
        <Amount size="m" color={order.status === 'paid' ? 'text' : 'textSoft'} value={order.amount} />
        <View style={styles.tags}>
          <Tag {...getChannelTag(order)} />
          <Tag {...getStatusTag(order)} />
        </View>
      </View>
      <ReceiptRow alignsRight label="订单号" value={order.orderNo} />
      <ReceiptRow alignsRight label="时间" value={order.createTime} />
      <ReceiptRow alignsRight label="渠道实付">
        <Amount size="xs" value={order.channelAmount} />
      </ReceiptRow>
      <ReceiptRow alignsRight label="实际到账（渠道本金）">
        <Amount size="xs" value={order.channelPrincipal} />
      </ReceiptRow>
      <ReceiptRow alignsRight label="付款人" value={order.payerName} />
      <ReceiptRow alignsRight label="门店" value={order.shopName} />
      {order.remark && <ReceiptRow alignsRight label="备注" value={order.remark} maxLines={2} />}
    </Card>
  </Touchable>
);

/**
 * `flexWrap` lets the tags move below a long amount instead of squeezing it.
 */
const styles = StyleSheet.create({
  card: { gap: space.xs },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  tags: { flexDirection: 'row', gap: space.s },
});
