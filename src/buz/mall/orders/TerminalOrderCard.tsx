/*
 * Draws one mall order as a card that is a single press target: numbers and status on top, then
 * the products, then payment, parcel and total below a divider. Everything is derived from the
 * order on each render. The card keeps no state and loads nothing, and it leaves the reaction to a
 * press to its parent.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { DotSeparatedList } from '../../../components/lists/DotSeparatedList';
import { ProductRow } from '../../../components/lists/ProductRow';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { FILL_ROW, space } from '../../../components/tokens';
import { NEVER_TRUNCATE } from '../../../platform/view/fonts';
import { getDisplayableImageUrl } from '../../../services/mall/mallImages';
import { getPaymentMethodName, isUnpaid, type MallOrder } from '../../../services/mall/terminalOrder';
import { getStatusBadge } from './orderStatus';

/** An order in the list, with the transaction numbers that the payment provider uses. */
export function TerminalOrderCard({ order, onPress }: { order: MallOrder; onPress: () => void }) {
  const { orderNumber, lianlianTxnSeqno, lianlianPlatformTxno, logisticsCompany, trackingNo } = order;
  // Absent values drop out, so no blank lines appear. The transaction number is also left out if
  // it equals the order number: with order number "A1", transaction "A1" and platform number "P9",
  // only "连连平台 P9" and the creation time remain.
  const facts = [
    lianlianTxnSeqno && lianlianTxnSeqno !== orderNumber && `支付流水 ${lianlianTxnSeqno}`,
    lianlianPlatformTxno && `连连平台 ${lianlianPlatformTxno}`,
    order.createdAt,
  ].filter(Boolean);
  // One known value is enough to show the parcel. With only the tracking number "123" the list is
  // "物流 —" and "123"; with only a company it has one entry. If both are empty, the value is falsy
  // and the row is skipped.
  const parcel = (logisticsCompany || trackingNo) && ['物流 ' + (logisticsCompany || '—'), trackingNo].filter(Boolean);
  // Products are keyed by position, so the same product listed twice in an order doesn't cause
  // duplicate keys. The payment method is hidden while the order is unpaid.
  return (
    <Card unpadded style={styles.card}>
      <Touchable pressEffect="background" onPress={onPress}>
        <View style={styles.order}>
          <View style={styles.head}>
            <View style={FILL_ROW}>
              <AppText strong {...NEVER_TRUNCATE}>
                {orderNumber}
              </AppText>
              {facts.map((fact, index) => (
                <AppText key={index} kind="small" color="textSoft" {...NEVER_TRUNCATE}>
                  {fact}
                </AppText>
              ))}
            </View>
            <Tag {...getStatusBadge(order.status)} />
          </View>
          {order.items.map(({ name, image, price, quantity }, index) => (
            <ProductRow
              key={index}
              name={name}
              picture={getDisplayableImageUrl(image)}
              price={price}
              count={quantity}
            />
          ))}
        </View>
        <TicketDivider />
        <View style={styles.foot}>
          <View style={styles.payment}>
            {!isUnpaid(order) && <AppText kind="small">{getPaymentMethodName(order.paymentMethod, '未知')}</AppText>}
            {parcel && <DotSeparatedList items={parcel} />}
          </View>
          <View style={styles.sum}>
            <AppText kind="small" color="textSoft">
              合计：
            </AppText>
            <Amount size="m" value={order.totalAmount} />
          </View>
        </View>
      </Touchable>
    </Card>
  );
}

/**
 * Head and foot wrap when their parts don't fit on one line, and flex-end keeps a wrapped badge or
 * total on the right. In the foot, the payment part counts as 72 wide when the line is broken, so
 * the total moves down only if less than that is left beside it. The flexBasis must follow the
 * FILL_ROW spread, or a basis set there would win.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.m, padding: space.l, paddingBottom: space.s },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'flex-start',
    columnGap: space.m,
  },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'center',
    gap: space.m,
    paddingTop: space.xs,
    paddingHorizontal: space.l,
    paddingBottom: space.l,
  },
  payment: { ...FILL_ROW, flexBasis: 72 },
  sum: { flexDirection: 'row', alignItems: 'baseline' },
});
