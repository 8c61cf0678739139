/*
 * Shows one payment order as a receipt, using only the order in the route's parameters. The
 * amounts come first and the order's particulars after them, with the wording of status and type
 * taken from `payOrderLabels`. Because nothing is fetched, the figures are as old as the list from
 * which the order came.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Amount } from '../../../components/figures/Amount';
import { CopyableText } from '../../../components/lists/CopyableText';
import { DashedLine } from '../../../components/lists/DashedLine';
import { ReceiptLine, ReceiptPaper } from '../../../components/lists/ReceiptPaper';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { useParams } from '../../../services/navigation/useParams';
import type { AggregatePayOrder } from '../../../services/wallet/aggregateOrders';
import { getOrderTypeLabel, getStatusTag } from './payOrderLabels';

/** Details of a WeChat or Alipay payment. The list passes the whole order, so nothing is loaded here. */
export function AggregatePayOrderDetail() {
  // The order can be absent, in which case the empty state is shown instead of a receipt.
  const { order } = useParams('AggregatePayOrderDetail');
  return (
    <Screen header={<ScreenHeader title="订单详情" fallbackRoute="BuzWallet" />}>
      {order ? <OrderReceipt order={order} /> : <EmptyState title="暂无订单记录" />}
    </Screen>
  );
}

/**
 * A channel other than 'wechat' is named as Alipay, the same rule as in `getChannelTag`. The
 * payment number and the time of payment get a line only when they have a value. The order
 * number's line is always drawn, so it needs an `emptyMessage`, which the payment number does
 * without.
 */
const OrderReceipt = ({ order }: { order: AggregatePayOrder }) => (
  <ReceiptPaper>
    <View style={styles.sum}>
      <AppText kind="small" color="textSoft">
        整单金额
      </AppText>
      <Amount size="l" value={order.amount} />
      <AppText kind="small" color="textSoft">
        主渠道：{order.payChannel === 'wechat' ? '微信支付' : '支付宝支付'}
      </AppText>
    </View>
    <DashedLine />
    <AmountLine label="渠道实付合计" value={order.channelAmount} />
    <AmountLine label="其中微信" value={order.wechatAmount} />
    <AmountLine label="其中支付宝" value={order.alipayAmount} />
    <AmountLine label="消费券（本单）" value={order.couponAmount} />
    <DashedLine />
    <ReceiptLine
      label="订单号"
      value={<CopyableText value={order.orderNo} copiedMessage="订单号已复制" emptyMessage="暂无订单号" />}
    />
    {order.paymentOrderNo && (
      <ReceiptLine
        label="支付/渠道单号"
        value={<CopyableText value={order.paymentOrderNo} copiedMessage="支付单号已复制" />}
      />
    )}
    <ReceiptLine label="订单状态" value={getStatusTag(order).label} />
    <ReceiptLine label="订单类型" value={getOrderTypeLabel(order)} />
    <ReceiptLine label="付款用户" value={order.payerName} />
    <ReceiptLine label="门店名称" value={order.shopName} />
    <ReceiptLine label="下单时间" value={order.createTime} />
    {order.paidAt && <ReceiptLine label="支付完成时间" value={order.paidAt} />}
    <ReceiptLine label="备注" value={order.remark} />
    <ReceiptLine label="内部ID" value={order.id} />
  </ReceiptPaper>
);

/**
 * Accepts null as well as a number and leaves it to `Amount` to display; turning null into 0 here
 * would claim a known amount of zero.
 */
const AmountLine = ({ label, value }: { label: string; value: number | null }) => (
  <ReceiptLine
    label={label}
    value={
      <View style={styles.value}>
        <Amount size="xs" value={value} />
      </View>
    }
  />
);

/**
 * `alignItems: 'flex-end'` in `value` keeps the amounts at the right edge of their lines, one
 * below the other.
 */
const styles = StyleSheet.create({
  sum: { alignItems: 'center', gap: space.xs, paddingVertical: space.s },
  value: { alignItems: 'flex-end' },
});
