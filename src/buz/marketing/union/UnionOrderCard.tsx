/*
 * Renders one order as a card with the factory and status, a row for each product, the buyer's
 * details, the totals and the buttons that suit the status. The card keeps no state: it derives
 * everything from `order` and reports presses through three callbacks. The upper part is a single
 * touchable area that opens the order. The creation time and the buttons are outside that area, so
 * pressing a button doesn't also open the order.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { Avatar } from '../../../components/lists/Avatar';
import { ProductRow } from '../../../components/lists/ProductRow';
import { colors, radius, space } from '../../../components/tokens';
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import { formatDayAndTime } from '../../common/formatDayAndTime';
import { IconText } from '../../common/IconText';
import { getStatusInfo, type UnionOrder } from './orders';

interface Props {
  order: UnionOrder;
  /**
   * Called from two places: the upper part of the card, whatever the status, and the details
   * button of a completed order.
   */
  onOpen: () => void;
  /**
   * Called only for orders with the status `pending_shipment`, because the contact button isn't
   * rendered for others.
   */
  onContact: () => void;
  /**
   * Called only for `pending_receipt` and `completed` orders that have both a logistics company
   * and a number.
   */
  onTrack: () => void;
}

/** An order for a factory's product that the merchant has promoted, with the merchant's commission. */
export function UnionOrderCard({ order, onOpen, onContact, onTrack }: Props) {
  const { status, logisticsCompany, logisticsNumber, products } = order;
  // A status that isn't known still gets a tag, with the fallback text of `getStatusInfo`, but no
  // buttons, as none of the conditions below match it.
  const { text, tone } = getStatusInfo(status);
  // Shared by the three buttons. Without `as const`, `size` and `kind` would widen to `string` and
  // no longer be literal types when spread into `Button`.
  const step = { size: 'small', kind: 'outline', labelSuffix: order.orderNumber } as const;
  // Needs both values because they are printed together, such as "山城快运: SC7302218845", and one
  // alone would leave "undefined" in the text. An empty string counts as missing, too. The result
  // controls the logistics line and the tracking button.
  const isOnItsWay = Boolean(logisticsCompany && logisticsNumber);
  return (
    <Card style={styles.card}>
      <Touchable pressEffect="shrink" style={styles.card} onPress={onOpen}>
        <View style={styles.line}>
          <Avatar square size={40} uri={order.factoryLogo} placeholder="xgongchang" />
          <View style={styles.fill}>
            <AppText kind="title" numberOfLines={1}>
              {order.factoryName}
            </AppText>
            <AppText kind="small" color="textSoft">
              {order.orderNumber}
            </AppText>
          </View>
          <Tag label={text} tone={tone} />
        </View>
        {products.map(({ id, name, image, price, quantity, commission, commissionRate }) => (
          <ProductRow
            showCents
            key={id}
            name={name}
            picture={image}
            price={price}
            count={quantity}
            endContent={
              <View style={styles.commission}>
                <AppText kind="small" color="textSoft">
                  佣金 {commissionRate}%
                </AppText>
                <Amount color="success" value={commission} />
              </View>
            }
          />
        ))}
        <View style={styles.box}>
          <IconText icon="xwode" text={`买家: ${order.customerName} ${order.customerPhone}`} />
          <IconText icon="xshouhuodizhi" text={`收货地址: ${addNonBreakingSpaces(order.address)}`} />
          {isOnItsWay && <IconText icon="x31daifahuo" text={`${logisticsCompany}: ${logisticsNumber}`} />}
        </View>
        <View style={styles.ends}>
          <AppText color="textSoft">
            订单金额: <Amount size="xs" value={order.totalAmount} />
          </AppText>
          <AppText color="textSoft">
            预计佣金: <Amount color="success" value={order.totalCommission} />
          </AppText>
        </View>
      </Touchable>
      <View style={styles.ends}>
        <AppText kind="small" color="textSoft">
          下单时间: {formatDayAndTime(order.createTime)}
        </AppText>
        <View style={[styles.line, styles.buttons]}>
          {status === 'pending_shipment' && <Button {...step} label="联系厂家" onPress={onContact} />}
          {['pending_receipt', 'completed'].includes(status) && isOnItsWay && (
            <Button {...step} icon="x31daifahuo" label="查看物流" onPress={onTrack} />
          )}
          {status === 'completed' && <Button {...step} label="查看详情" onPress={onOpen} />}
        </View>
      </View>
    </Card>
  );
}

/**
 * `card` is used for the card and for the touchable area in it, so the gaps inside and below that
 * area stay equal. `fill` gives the factory's name the room between logo and tag, and a longer
 * name is cut off after one line.
 */
const styles = StyleSheet.create({
  card: { gap: space.m },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  // Keeps the buttons at the right if they wrap.
  buttons: { marginLeft: 'auto' },
  fill: { flex: 1 },
  commission: { alignItems: 'flex-end' },
  box: { gap: space.xs, padding: space.m, borderRadius: radius.m, backgroundColor: colors.background },
  ends: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
  },
});
