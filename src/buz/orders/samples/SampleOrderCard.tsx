/*
 * Renders one order as a ticket: a pressable upper part with the goods, the total and the
 * customer, and below the divider a foot with date, progress and buttons. Nothing is changed here.
 * Presses go to the callbacks of the parent, and the order's status and rider decide which buttons
 * exist. The buttons lie outside the pressable part, so pressing one doesn't also open the order.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { formatYuan } from '../../../services/formats/money';
import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { calcOrderDividend, formatDate, formatEstimate, getOrderStatusInfo } from './orderDetails';
import { OrderTotal } from './OrderTotal';

/**
 * onPress serves both the upper part and the button "查看详情". The other callbacks can be called only
 * while their button shows: onAccept for `pending_shipment`, onCancel for `pending_payment` and
 * onTrack once the order has a rider.
 */
interface Props {
  order: ShopOrder;
  onPress: () => void;
  onAccept: () => void;
  onCancel: () => void;
  onTrack: () => void;
}

/** An order to be delivered, with buttons for the next steps. */
export function SampleOrderCard({ order, onPress, onAccept, onCancel, onTrack }: Props) {
  const { label, tone } = getOrderStatusInfo(order);
  // With no items, the card falls back to the picture and quantity of the order itself. Otherwise
  // there is a row per item, keyed by product name, so names must differ within an order.
  const { items = [] } = order;
  // The dividend line is left out unless the amount is above 0.
  const dividend = calcOrderDividend(order);
  // A missing time or rider leaves a falsy entry, which the filter drops so that no stray
  // separator appears. An order that is paid and accepted but has no rider gives "已付款 · 已接单", and
  // with no marks the whole line is left out.
  const marks = [order.paymentTime && '已付款', order.acceptTime && '已接单', order.riderInfo && '骑手已接单'].filter(
    Boolean,
  );
  // Props shared by the buttons in the foot. They are spread first, so a prop written after them
  // wins: "接单" replaces the outline kind with `ink` this way. `as const` keeps size and kind as
  // literal types instead of plain strings.
  const secondary = { size: 'medium', kind: 'outline', labelSuffix: order.orderNumber, style: styles.action } as const;
  return (
    <Card unpadded style={styles.card}>
      <Touchable pressEffect="background" style={styles.order} onPress={onPress}>
        <View style={styles.object}>
          {items.length === 0 && <Picture isProduct uri={order.productImage} style={styles.picture} />}
          <View style={styles.words}>
            <View style={styles.line}>
              <AppText kind="title" numberOfLines={2} style={styles.fill}>
                {order.productName}
              </AppText>
              <Tag label={label} tone={tone} />
            </View>
            {items.length === 0 && (
              <AppText kind="small" color="textSoft">
                数量: {order.quantity}
              </AppText>
            )}
            {items.map(({ productName, unitPrice, quantity, profitRate }) => (
              <View key={productName} style={styles.line}>
                <AppText kind="small" numberOfLines={1} style={styles.fill}>
                  {productName}
                </AppText>
                <AppText kind="small" color="textSoft">
                  {formatYuan(unitPrice)} × {quantity} · 积分比{profitRate}%
                </AppText>
              </View>
            ))}
            <OrderTotal size="m" order={order} />
          </View>
        </View>
        <View>
          <AppText kind="small" color="textSoft">
            {order.customerName} · {order.customerPhone}
          </AppText>
          <AppText kind="small" color="textFaint">
            订单号: {order.orderNumber}
          </AppText>
        </View>
      </Touchable>
      <TicketDivider />
      <View style={styles.foot}>
        <View style={styles.line}>
          <AppText kind="small" color="textFaint" style={styles.fill}>
            {formatDate(order.createdAt)}
          </AppText>
          {dividend > 0 && (
            <AppText kind="small" color="accentText">
              分红权: {formatEstimate(dividend)}
            </AppText>
          )}
        </View>
        {marks.length > 0 && (
          <AppText kind="small" color="textSoft">
            {marks.join(' · ')}
          </AppText>
        )}
        <View style={styles.actions}>
          {order.riderInfo && <Button {...secondary} label="查看骑手" onPress={onTrack} />}
          {order.status === 'pending_payment' && <Button {...secondary} label="取消订单" onPress={onCancel} />}
          <Button {...secondary} label="查看详情" onPress={onPress} />
          {order.status === 'pending_shipment' && <Button {...secondary} kind="ink" label="接单" onPress={onAccept} />}
        </View>
      </View>
    </Card>
  );
}

/**
 * The card is unpadded so that the pressed background can reach its edges, where `overflow` clips
 * it. The upper part and the foot therefore bring their own padding, and both use the same
 * horizontal space to stay aligned.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.s, paddingTop: space.m, paddingHorizontal: space.l, paddingBottom: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flexGrow: 1, flexShrink: 1 },
  object: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  picture: { width: 80, height: 80, borderRadius: radius.m },
  words: TEXT_BESIDE_IMAGE,
  foot: { gap: space.xs, paddingHorizontal: space.l, paddingBottom: space.m },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.s,
    marginTop: space.s,
  },
  action: { paddingHorizontal: space.l },
});
