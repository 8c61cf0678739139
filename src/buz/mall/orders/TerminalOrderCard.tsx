import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Money } from '../../../components/figures/Money';
import { Facts } from '../../../components/lists/Facts';
import { GoodsLine } from '../../../components/lists/GoodsLine';
import { TearLine } from '../../../components/lists/TearLine';
import { FILLS, space } from '../../../components/tokens';
import { IN_ONE_PIECE } from '../../../platform/view/fonts';
import { shownImage } from '../../../services/mall/mallImages';
import { getPaymentMethodName, isUnpaid, type ReadOrder } from '../../../services/mall/terminalOrder';
import { badgeOf } from './orderStatus';

/** One order in the list, with the numbers by which it is found in other books. */
export function TerminalOrderCard({ order, onPress }: { order: ReadOrder; onPress: () => void }) {
  const { orderNumber, lianlianTxnSeqno, lianlianPlatformTxno, logisticsCompany, trackingNo } = order;
  const facts = [
    lianlianTxnSeqno && lianlianTxnSeqno !== orderNumber && `支付流水 ${lianlianTxnSeqno}`,
    lianlianPlatformTxno && `连连平台 ${lianlianPlatformTxno}`,
    order.createdAt,
  ].filter(Boolean);
  const parcel = (logisticsCompany || trackingNo) && ['物流 ' + (logisticsCompany || '—'), trackingNo].filter(Boolean);
  return (
    <Card flush style={styles.card}>
      <Touchable feel="background" onPress={onPress}>
        <View style={styles.order}>
          <View style={styles.head}>
            <View style={FILLS}>
              <AppText strong {...IN_ONE_PIECE}>
                {orderNumber}
              </AppText>
              {facts.map((fact, index) => (
                <AppText key={index} kind="small" color="textSoft" {...IN_ONE_PIECE}>
                  {fact}
                </AppText>
              ))}
            </View>
            <Tag {...badgeOf(order.status)} />
          </View>
          {order.items.map(({ name, image, price, quantity }, index) => (
            <GoodsLine key={index} name={name} picture={shownImage(image)} price={price} count={quantity} />
          ))}
        </View>
        <TearLine />
        <View style={styles.foot}>
          <View style={styles.payment}>
            {!isUnpaid(order) && <AppText kind="small">{getPaymentMethodName(order.paymentMethod, '未知')}</AppText>}
            {parcel && <Facts facts={parcel} />}
          </View>
          <View style={styles.sum}>
            <AppText kind="small" color="textSoft">
              合计：
            </AppText>
            <Money size="m" value={order.totalAmount} />
          </View>
        </View>
      </Touchable>
    </Card>
  );
}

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
  payment: { ...FILLS, flexBasis: 72 },
  sum: { flexDirection: 'row', alignItems: 'baseline' },
});
