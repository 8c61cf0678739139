/*
 * Draws one order as a ticket: the upper part opens the detail page, and the foot holds the time,
 * the total and the buttons. The status decides on the second button. Shipping is handed to the
 * parent through onShip, while tracking goes to the logistics page from here. The card never
 * changes the order itself, so a new status arrives through its props.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { ProductRow } from '../../../components/lists/ProductRow';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { colors, radius, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import type { FactoryOrder } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { formatDayAndTime } from '../../common/formatDayAndTime';
import { IconText } from '../../common/IconText';
import { addAmountBreakdown, getChannelInfo, getStatusInfo } from './orders';

/** An order with its products and buyer, and a button for the next step, such as "发货" (ship). */
export function OrderCard({ order, onShip }: { order: FactoryOrder; onShip: () => void }) {
  const { navigate } = useAppNavigation();
  const { id, orderNumber, merchantName, status, logisticsCompany, logisticsNumber } = order;
  // Shared by the upper part and the details button. The whole order travels as a parameter,
  // because the detail page loads nothing. The breakdown is added just before, since the card
  // itself needs no more than the total.
  const open = () => navigate('FactoryOrderDetail', { order: addAmountBreakdown(order) });
  // The tracking button appears as soon as there is a number, but the logistics page gets the
  // company as well, so an order with a number and no company ends in the alert. The check also
  // narrows both fields to strings for the call below it.
  const handleViewLogistics = () => {
    if (!logisticsCompany || !logisticsNumber) return presentAlert('提示', '暂无物流信息');
    navigate('LogisticsDetail', { orderId: id, orderNumber, logisticsCompany, logisticsNumber });
  };
  // The buttons stand outside the Touchable, so that each has a press area of its own. The
  // merchant text stays in the row even when it is empty: it fills the middle and keeps the status
  // tag at the right edge. The buttons get the order number as a suffix, because their labels are
  // the same on all cards of a list.
  return (
    <Card unpadded style={styles.card}>
      <Touchable
        accessibilityLabel={`订单 ${orderNumber}`}
        pressEffect="background"
        style={styles.order}
        onPress={open}
      >
        <View style={styles.line}>
          <Tag {...getChannelInfo(order.channel)} />
          <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.fill}>
            {merchantName && `来自：${merchantName}`}
          </AppText>
          <Tag {...getStatusInfo(status)} />
        </View>
        <AppText kind="small" color="textSoft">
          {orderNumber}
        </AppText>
        {order.products.map((product) => (
          <ProductRow
            key={product.id}
            name={product.name}
            picture={product.image}
            showCents
            price={product.price}
            count={product.quantity}
          />
        ))}
        <View style={styles.box}>
          <IconText icon="xwode" text={`买家: ${order.customerName} ${order.customerPhone}`} />
          <IconText icon="xshouhuodizhi" text={`收货地址: ${order.address}`} />
          {logisticsCompany && logisticsNumber && (
            <IconText icon="xdaishouhuo" text={`${logisticsCompany}: ${logisticsNumber}`} />
          )}
        </View>
      </Touchable>
      <TicketDivider />
      <View style={styles.foot}>
        <View style={styles.sum}>
          <AppText kind="small" color="textSoft" style={styles.grows}>
            下单时间: {formatDayAndTime(order.createTime)}
          </AppText>
          <AppText kind="small" color="textSoft">
            订单金额: <Amount size="m" value={order.totalAmount} />
          </AppText>
        </View>
        <View style={styles.line}>
          <Button
            kind="outline"
            size="medium"
            label="查看详情"
            labelSuffix={orderNumber}
            style={styles.details}
            onPress={open}
          />
          {status === 'pending_shipment' && (
            <Button
              prominent
              size="medium"
              icon="x31daifahuo"
              label="发货"
              labelSuffix={orderNumber}
              style={styles.next}
              onPress={onShip}
            />
          )}
          {status === 'pending_receipt' && logisticsNumber && (
            <Button
              kind="quiet"
              size="medium"
              label="查看物流"
              labelSuffix={orderNumber}
              style={[styles.next, styles.track]}
              onPress={handleViewLogistics}
            />
          )}
        </View>
      </View>
    </Card>
  );
}

/**
 * The details button takes one share of its row and the next step two, so the next step is about
 * twice as wide. With a status that has no next step, such as "completed", the details button
 * fills the row. The hidden overflow cuts off the pressed background at the edge of the card.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.s, paddingTop: space.m, paddingHorizontal: space.l, paddingBottom: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  details: { flex: 1, paddingHorizontal: space.s },
  next: { flex: 2, paddingHorizontal: space.s },
  track: { backgroundColor: colors.accentSoft },
  grows: { flexGrow: 1 },
  box: { gap: space.xs, padding: space.m, borderRadius: radius.m, backgroundColor: colors.background },
  foot: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  // On a narrow screen, the amount wraps onto a line of its own.
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
});
