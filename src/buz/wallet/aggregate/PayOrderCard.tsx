import { StyleSheet, View } from 'react-native';

import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { space } from '../../../components/tokens';
import { SlipFact } from '../../../domains/money/SlipFact';
import type { AggregatePayOrder } from '../../../services/wallet/aggregateOrders';
import { channelOf, stateOf } from './payWords';

interface Props {
  order: AggregatePayOrder;
  onPress: () => void;
}

/** One payment as a slip. */
export const PayOrderCard = ({ order, onPress }: Props) => (
  <Touchable pressEffect="shrink" onPress={onPress}>
    <Card style={styles.card}>
      <View style={styles.head}>
        <Amount size="m" color={order.status === 'paid' ? 'text' : 'textSoft'} value={order.amount} />
        <View style={styles.tags}>
          <Tag {...channelOf(order)} />
          <Tag {...stateOf(order)} />
        </View>
      </View>
      <SlipFact apart label="订单号" value={order.orderNo} />
      <SlipFact apart label="时间" value={order.createTime} />
      <SlipFact apart label="渠道实付">
        <Amount size="xs" value={order.channelAmount} />
      </SlipFact>
      <SlipFact apart label="实际到账（渠道本金）">
        <Amount size="xs" value={order.channelPrincipal} />
      </SlipFact>
      <SlipFact apart label="付款人" value={order.payerName} />
      <SlipFact apart label="门店" value={order.shopName} />
      {order.remark && <SlipFact apart label="备注" value={order.remark} lines={2} />}
    </Card>
  </Touchable>
);

const styles = StyleSheet.create({
  card: { gap: space.xs },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  tags: { flexDirection: 'row', gap: space.s },
});
