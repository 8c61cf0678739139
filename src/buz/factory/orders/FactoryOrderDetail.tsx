/*
 * Shows a single order with its goods, amounts, buyer, parcel and times, and lets the user ship
 * it. The order comes from the route parameters; without one, an empty page appears instead. The
 * channel decides which breakdown stands below the total, and optional fields that are missing
 * leave out their rows or sections. The footer button opens the shipping sheet, and a confirmed
 * shipment leaves the page.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { DetailRow } from '../../../components/lists/DetailRow';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { ProductRow } from '../../../components/lists/ProductRow';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space, type Color } from '../../../components/tokens';
import { NEVER_TRUNCATE } from '../../../platform/view/fonts';
import { toDay } from '../../../services/formats/calendar';
import { formatTimeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';
import type { FactoryOrder } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { getChannelInfo, getStatusInfo } from './orders';
import { SampleShippingSheet } from './SampleShippingSheet';

/** Details of one order. The previous page passes the whole order, so nothing is loaded here. */
export function FactoryOrderDetail() {
  // The check for a missing order stands in a component of its own, so that OrderDetails and its
  // hooks can count on having one.
  const { order } = useParams('FactoryOrderDetail');
  // An order with an empty ID counts as missing too.
  if (order?.id) return <OrderDetails order={order} />;
  return (
    <Screen header={<ScreenHeader title="订单详情" />}>
      <EmptyState title="订单信息不存在" />
    </Screen>
  );
}

/** Returns the time without seconds, such as "2025-01-20 10:30". */
function formatDate(time: string): string {
  // If no date comes back, the text is shown as it came, so a time in an unknown form stays
  // visible.
  const date = parseToDate(time);
  return date ? `${toDay(date)} ${formatTimeOfDay(date)}` : time;
}

/**
 * Expects an order whose ID was checked by the caller. The order itself isn't kept in state, just
 * whether the sheet is open.
 */
function OrderDetails({ order }: { order: FactoryOrder }) {
  const { goBack, navigate } = useAppNavigation();
  // The sheet gets the order only while this is true. Setting it to false passes undefined, which
  // hides the sheet and makes it drop its draft.
  const [isShipping, setIsShipping] = useState(false);
  // As constants, the two logistics fields keep their narrowed types inside the onPress callback
  // below, once both have been checked.
  const { id, orderNumber, logisticsCompany, logisticsNumber } = order;
  // Listed in the order in which they happen. A time that isn't set yet gets no row. The labels
  // also serve as React keys, so they must differ.
  const times = [
    ['下单时间', order.createTime],
    ['付款时间', order.payTime],
    ['发货时间', order.shipTime],
    ['完成时间', order.completeTime],
  ] as const;
  // Shipping is offered only for the status "pending_shipment". The breakdowns test for "union"
  // and "mall" by name, so an order with another channel name would show just its total. The
  // logistics section needs both the company and the number, because the page behind it is opened
  // with both.
  return (
    <Screen
      header={<ScreenHeader sample title="订单详情" />}
      footer={
        order.status === 'pending_shipment' && (
          <Button icon="x31daifahuo" label="立即发货" onPress={() => setIsShipping(true)} />
        )
      }
    >
      <Card style={styles.status}>
        <View style={styles.line}>
          <Tag {...getChannelInfo(order.channel)} />
          <View style={styles.end}>
            <Tag {...getStatusInfo(order.status)} />
          </View>
        </View>
        <AppText selectable kind="heading" {...NEVER_TRUNCATE}>
          {orderNumber}
        </AppText>
      </Card>
      <Section title="商品信息">
        {order.products.map((product) => (
          <View key={product.id} style={styles.goods}>
            <ProductRow
              name={product.name}
              picture={product.image}
              showCents
              price={product.price}
              count={product.quantity}
            />
          </View>
        ))}
      </Section>
      <Section title="订单金额">
        <DetailRow label="订单总金额" value={<Amount size="l" value={order.totalAmount} />} />
        {order.channel === 'union' && <RebateDetails order={order} />}
        {order.channel === 'mall' && <PaymentDetails order={order} />}
      </Section>
      <Section title="买家信息">
        <DetailRow label="买家姓名" value={order.customerName} />
        <DetailRow label="联系电话" value={order.customerPhone} />
        <DetailRow label="收货地址" value={order.address} />
        {order.merchantName && <DetailRow label="来源商家" value={order.merchantName} />}
      </Section>
      {logisticsCompany && logisticsNumber && (
        <Section title="物流信息">
          <DetailRow label="物流公司" value={logisticsCompany} />
          <DetailRow label="物流单号" value={logisticsNumber} />
          <ListRow
            icon="x31daifahuo"
            label="查看物流详情"
            onPress={() => navigate('LogisticsDetail', { orderId: id, orderNumber, logisticsCompany, logisticsNumber })}
          />
        </Section>
      )}
      <Section title="时间信息">
        {times.map(([label, time]) => time && <DetailRow key={label} label={label} value={formatDate(time)} />)}
      </Section>
      <SampleShippingSheet
        order={isShipping ? order : undefined}
        onClose={() => setIsShipping(false)}
        onShipped={goBack}
      />
    </Screen>
  );
}

/**
 * Used for "union" orders. The values are compared with undefined instead of being tested for
 * truth, so a rate or an amount of 0 still gets its row. The first wallet order, over 1280, shows
 * a rate of 10%, a total of 128, and shares of 89.6 and 38.4.
 */
const RebateDetails = ({ order }: { order: FactoryOrder }) => (
  <>
    <View style={styles.group}>
      <AppText strong>返利信息</AppText>
      {order.rebateRate !== undefined && (
        <LabeledRow label="返利比例" value={<Amount unit="%" value={order.rebateRate} />} />
      )}
      <OptionalAmountRow label="总返利金额" value={order.totalRebate} />
    </View>
    <View style={styles.group}>
      <AppText strong>分红分配</AppText>
      <OptionalAmountRow label="商家佣金" value={order.merchantCommission} />
      <OptionalAmountRow label="厂家分红" value={order.factoryCommission} color="accentText" />
    </View>
  </>
);

/**
 * Used for "mall" orders. Boolean() hides the points row for undefined and for 0. Without it, a 0
 * would itself become a child of the View, and React Native can't draw a bare number outside a
 * text. Cash of 0 keeps its row, since OptionalAmountRow leaves out only undefined.
 */
const PaymentDetails = ({ order }: { order: FactoryOrder }) => (
  <View style={styles.group}>
    <AppText strong>支付方式</AppText>
    {Boolean(order.pointsUsed) && (
      <LabeledRow label="购物积分" value={<Amount unit="积分" value={order.pointsUsed} />} />
    )}
    <OptionalAmountRow label="现金金额" value={order.cashAmount} color="success" />
  </View>
);

/** Draws nothing if the amount is unknown. */
const OptionalAmountRow = ({ label, value, color }: { label: string; value: number | undefined; color?: Color }) =>
  value !== undefined && <LabeledRow label={label} value={<Amount color={color} value={value} />} />;

/**
 * Relies on the group around it for padding and gaps. The value is a node, so that callers can
 * choose the unit and color of the amount.
 */
const LabeledRow = ({ label, value }: { label: string; value: React.ReactNode }) => (
  <View style={styles.share}>
    <AppText color="textSoft">{label}</AppText>
    {value}
  </View>
);

/**
 * The "end" style takes the width left beside the channel tag, which puts the status tag at the
 * right edge.
 */
const styles = StyleSheet.create({
  status: { gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  end: { flex: 1, alignItems: 'flex-end' },
  goods: { padding: space.l },
  group: { gap: space.s, padding: space.l },
  share: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
