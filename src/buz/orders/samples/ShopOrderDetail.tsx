/*
 * Shows one order in full, or finds it first. Given an order in the route params, the page passes
 * it through the sample changes and renders it. Given just an id, it hands over to the order list,
 * which looks the order up and opens this page again with the whole record. Below the status card
 * come the order's sections, while the footer offers the actions that fit its status. Accepting
 * runs through a sheet that leaves the page when it succeeds.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { CopyableRow } from '../../../components/figures/CopyableRow';
import { Icon } from '../../../components/icons/Icon';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { ProductRow } from '../../../components/lists/ProductRow';
import { EmptyState, LoadingState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { formatDateTimeWithSeconds } from '../../../services/formats/displayDate';
import { formatYuan } from '../../../services/formats/money';
import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { AcceptSampleOrderSheet, confirmAndCancelSampleOrder } from './AcceptSampleOrderSheet';
import { calcItemDividend, calcOrderDividend, formatEstimate, getOrderStatusInfo } from './orderDetails';
import { OrderTotal } from './OrderTotal';
import { useApplySampleChanges } from './useSampleOrders';

/** Details of an order to be delivered. If only the id is known, the order list opens and searches for the order. */
export function ShopOrderDetail() {
  const navigation = useAppNavigation();
  // An order counts only if it has an id. Otherwise the id param is tried, and if that is empty
  // too, the page says that the order doesn't exist.
  const { order, id } = useParams('ShopOrderDetail');
  const applyChanges = useApplySampleChanges();
  // Stays empty when the order is already here, which keeps the effect below from leaving the
  // page.
  const wanted = order?.id ? '' : readText(id);
  // Replaces this page instead of pushing the list on top, so going back from the list doesn't
  // land on the loading state and start the search again.
  const searchInOrderList = useEffectEvent(
    () => wanted && navigation.replace('ShopOrders', { initialOrderId: wanted }),
  );
  // Runs once after the first render. `void` drops the result, because React takes what an effect
  // returns for its cleanup function.
  useEffect(() => void searchInOrderList(), []);
  // This return must stay below the hooks, which have to run in the same order on every render.
  // The params hold the order as it was passed in, so the changes are applied here before anything
  // is shown.
  if (order?.id) return <OrderDetails order={applyChanges(order)} />;
  return (
    <Screen header={<ScreenHeader sample={wanted !== ''} title="订单详情" />}>
      {wanted ? <LoadingState label="正在为您定位订单..." /> : <EmptyState title="订单信息不存在" />}
    </Screen>
  );
}

/** Shows the phone number. The button "拨打" (call) does nothing, since the number is masked. */
const showPhoneNumber = (title: string, phone: string) =>
  void showConfirm(createDialogOrigin(), title, `电话: ${phone}`, { yes: '拨打', no: '取消' });

/**
 * Expects a complete order with the changes already applied. It has its own component so that its
 * state exists only once there is an order.
 */
function OrderDetails({ order }: { order: ShopOrder }) {
  const navigation = useAppNavigation();
  // Opens the sheet: the order is handed to it only while this is true, and undefined keeps it
  // closed.
  const [isAccepting, setAccepting] = useState(false);
  // nextStep may be empty. Then the label becomes the heading and the tag is left out, so the same
  // words don't appear twice. isOver removes the whole footer, including the contact button.
  const { label, tone, icon, nextStep, isOver } = getOrderStatusInfo(order);
  // Without items, the goods section shows one row built from the order's own name, picture and
  // quantity.
  const { riderInfo: rider, items = [] } = order;
  // Above 0, this shows both the amount and the explanation under it. The formula is written out
  // as text on this page but computed in calcItemDividend and calcOrderDividend, so a change there
  // has to be repeated in these texts. For 2 pieces at ¥30 with a rate of 10, the text reads as
  // 10% × 60 × 5 = 30.
  const dividend = calcOrderDividend(order);
  // Shared by the footer button and the phone number in the customer section, so both open the
  // same dialog.
  const showCustomerPhone = () => showPhoneNumber('联系客户', order.customerPhone);

  // The buttons get equal widths except for `pending_shipment`, the status that adds "接单". The
  // goods total and the amount paid both come from totalPrice, which fits the fixed shipping fee
  // of ¥0.00: a real fee would have to enter the second one.
  return (
    <Screen
      header={<ScreenHeader sample title="订单详情" />}
      footer={
        !isOver && (
          <ButtonRow equalWidths={order.status !== 'pending_shipment'}>
            <Button kind="outline" label="联系客户" onPress={showCustomerPhone} />
            {rider && (
              <Button kind="outline" label="查看骑手" onPress={() => navigation.navigate('RiderTrack', { order })} />
            )}
            {order.status === 'pending_payment' && (
              <Button kind="outlineDanger" label="取消订单" onPress={() => void confirmAndCancelSampleOrder(order)} />
            )}
            {order.status === 'pending_shipment' && <Button label="接单" onPress={() => setAccepting(true)} />}
          </ButtonRow>
        )
      }
    >
      <Card style={styles.status}>
        <Icon name={icon} size={32} />
        <AppText kind="heading" accessibilityRole="header" style={styles.fill}>
          {nextStep || label}
        </AppText>
        {nextStep !== '' && <Tag label={label} tone={tone} />}
      </Card>
      <Section title="订单信息">
        <CopyableRow labelAbove label="订单号" value={order.orderNumber} />
        <DetailRow label="下单时间" value={order.createdAt} />
        {order.paymentTime && <DetailRow label="支付时间" value={order.paymentTime} />}
        {order.acceptTime && <DetailRow label="接单时间" value={formatDateTimeWithSeconds(order.acceptTime)} />}
      </Section>
      <Section title="商品信息">
        {items.length > 0 ? (
          items.map((item) => (
            <View key={item.productName} style={styles.goods}>
              <ProductRow
                name={item.productName}
                price={item.unitPrice}
                count={item.quantity}
                endContent={<Amount value={item.unitPrice * item.quantity} />}
              />
              <AppText kind="small" color="textSoft">
                积分比{item.profitRate}% × 金额 × 5 = 分红权 {formatEstimate(calcItemDividend(item))}
              </AppText>
            </View>
          ))
        ) : (
          <View style={styles.goods}>
            <ProductRow
              name={order.productName}
              picture={order.productImage}
              spec={`数量: ${order.quantity}`}
              endContent={<OrderTotal order={order} />}
            />
          </View>
        )}
      </Section>
      <Section title="客户信息">
        <DetailRow label="客户" value={order.customerName} />
        <DetailRow
          label="电话"
          value={<TextLink label={order.customerPhone} icon="phone" style={styles.phone} onPress={showCustomerPhone} />}
        />
        <DetailRow label="收货地址" value={order.shippingAddress} />
      </Section>
      {rider && (
        <Section title="骑手信息">
          <DetailRow label="骑手" value={rider.name} />
          <DetailRow
            label="电话"
            value={
              <TextLink
                label={rider.phone}
                icon="phone"
                style={styles.phone}
                onPress={() => showPhoneNumber('联系骑手', rider.phone)}
              />
            }
          />
        </Section>
      )}
      <Section title="订单金额">
        <DetailRow label="商品总额" value={formatYuan(order.totalPrice)} />
        <DetailRow label="运费" value="¥0.00" />
        {dividend > 0 && <DetailRow label="分红权" value={formatEstimate(dividend)} valueColor="accentText" />}
        <DetailRow label="实付金额" value={<Amount size="m" value={order.totalPrice} />} />
      </Section>
      {dividend > 0 && (
        <AppText kind="small" color="textSoft">
          计算方式：
          {items.length > 0 ? '按各商品积分比% × 该商品金额 × 5，再相加' : '与商品设置一致，盈利比% × 商品金额 × 5'}
        </AppText>
      )}
      <AcceptSampleOrderSheet
        order={isAccepting ? order : undefined}
        onClose={() => setAccepting(false)}
        onAccepted={navigation.goBack}
      />
    </Screen>
  );
}

/**
 * The negative margin makes the phone link count as 10 pixels lower in the layout than it is
 * drawn, so it adds less height to its row.
 */
const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  fill: { flex: 1, gap: space.xs },
  goods: { gap: space.s, padding: space.l },
  phone: { marginVertical: -5 },
});
