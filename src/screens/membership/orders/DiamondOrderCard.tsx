/*
 * Renders one order as a card that opens its detail screen when pressed. The order's raw fields
 * are first turned into display text, and the layout then depends on whether any delivery rows
 * came out of that. A missing price is shown as 0, while a price that can't be read as a number
 * appears as "—".
 */
import { StyleSheet, View } from 'react-native';

import type { MemberOrder } from '../../../api/account/membership';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Icon } from '../../../components/icons/Icon';
import { ReceiptLine } from '../../../components/lists/ReceiptPaper';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { formatCount } from '../formatCount';
import { formatOrderTime, getExtraRows, mapOrderStatus } from './memberOrder';

/**
 * Shows a product that the user has got for diamonds. A dashed line separates the price from the delivery details, if
 * there are any.
 */
export function DiamondOrderCard({ order }: { order: MemberOrder }) {
  const navigation = useAppNavigation();
  // An order without a readable name gets a general title, so neither the heading nor the
  // accessibility label starts with a blank.
  const name = readText(order.product_name) || '兑换商品';
  // The same status text goes into the tag and the accessibility label, so a screen reader
  // announces what the tag shows.
  const status = mapOrderStatus(order.status);
  // An empty list removes the divider, but the lower part stays, because it also holds the link to
  // the details. Each label doubles as the React key, so labels within one order need to differ.
  const rows = getExtraRows(order.extra);
  return (
    <Touchable
      accessibilityLabel={`${name}，${status}，查看详情`}
      pressEffect="shrink"
      onPress={() => navigation.navigate('MemberOrderDetail', { orderUuid: order.uuid })}
    >
      <Card unpadded style={styles.card}>
        <View style={styles.part}>
          <View style={styles.head}>
            <AppText kind="title" numberOfLines={2} style={styles.name}>
              {name}
            </AppText>
            <Tag tone="gold" label={status} />
          </View>
          <View style={styles.price}>
            <AppText kind="small" color="textFaint" style={styles.name}>
              消耗钻石
            </AppText>
            <Icon name="xzuanshi" size={20} color="accentText" strokeWidth={2} />
            <NumberText size="m">{formatCount(order.diamond_price ?? 0)}</NumberText>
          </View>
          <ReceiptLine label="兑换时间" value={formatOrderTime(order.created_at)} />
        </View>
        {rows.length > 0 && <TicketDivider />}
        <View style={styles.part}>
          {rows.map(({ label, value }) => (
            <ReceiptLine key={label} label={label} value={value} />
          ))}
          <View style={styles.more}>
            <AppText kind="small" strong color="accentText">
              查看详情
            </AppText>
            <Icon name="xyoujiantou" size={16} color="accentText" />
          </View>
        </View>
      </Card>
    </Touchable>
  );
}

/**
 * The card has no padding of its own at the sides. Each part adds it instead, which lets the
 * divider between them span the full width. `name` is used for the price label, too: its flex
 * pushes the icon and the number to the right edge.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden', paddingTop: space.m },
  part: { gap: space.xs, paddingHorizontal: space.l },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m },
  name: { flex: 1 },
  price: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: space.xs },
  more: { height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
});
