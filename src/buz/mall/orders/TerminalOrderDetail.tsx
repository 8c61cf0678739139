/*
 * Shows one order from two sources: the route parameters, read as a summary, and the order that
 * useTerminalOrder loads if the parameters contain an id. With an id, the details wait for the
 * load; without one, the summary is shown alone. Where both exist, loaded values come first and
 * the summary fills certain gaps. The status then decides the banner, the tag, the receipt button
 * and, together with the parcel data, the shipping section.
 */
import { StyleSheet, View } from 'react-native';

import { trimmed } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { CopyableRow } from '../../../components/figures/CopyableRow';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { SettingsSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space, type Color } from '../../../components/tokens';
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import {
  formatDateTime,
  getPaymentMethodName,
  isUnpaid,
  readTerminalOrder,
  type MallOrder,
} from '../../../services/mall/terminalOrder';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { OrderCosts } from '../OrderCosts';
import { OrderedProducts } from '../OrderedProducts';
import { getStatusBadge, statusBackendToLabel } from './orderStatus';
import { useTerminalOrder } from './useTerminalOrder';

/** Details of one order in the materials mall: status, payment, products and shipping. */
export function TerminalOrderDetail() {
  const navigation = useAppNavigation();
  const params = useParams('TerminalOrderDetail');
  // An id of blanks becomes empty and counts as no id: nothing is loaded, and the summary is
  // shown.
  const orderId = trimmed(params.orderId);
  // Here `order` is the loading state, whose `data` is the order. In OrderDetails, `order` is the
  // order itself.
  const { order, isConfirming, handleConfirmReceipt } = useTerminalOrder(orderId);
  // The footer is withheld while an order with an id has no data. Receipt can be confirmed only
  // for a loaded order that is "shipped", never on the strength of the route parameters.
  // Confirming reloads the order, so the button goes once the server reports another status.
  return (
    <Screen
      header={<ScreenHeader title="订单详情" />}
      footer={
        (order.data || !orderId) && (
          <View style={styles.actions}>
            {order.data?.status === 'shipped' && (
              <Button widthInLetters={4} label="确认收货" busy={isConfirming} onPress={handleConfirmReceipt} />
            )}
            <Button
              widthInLetters={4}
              kind="outline"
              label="查看订单"
              onPress={() => navigation.popTo('TerminalOrders')}
            />
            <Button
              widthInLetters={4}
              kind="outline"
              label="继续购物"
              onPress={() => navigation.popTo('TerminalMall')}
            />
          </View>
        )
      }
    >
      {orderId ? (
        <LoadableContent screenData={order} skeleton={<SettingsSkeleton />}>
          {(loaded) => <OrderDetails order={loaded} summary={readTerminalOrder(params)} />}
        </LoadableContent>
      ) : (
        <OrderDetails summary={readTerminalOrder(params)} />
      )}
    </Screen>
  );
}

interface OrderProps {
  /**
   * Absent if the route has no order id, in which case there is nothing to load.
   */
  order?: MallOrder;
  /** The route parameters. They fill in what the loaded order lacks. */
  summary: MallOrder;
}

function OrderDetails({ order, summary }: OrderProps) {
  // Uses || so that an empty number from the server also falls back to the summary.
  const orderNumber = order?.orderNumber || summary.orderNumber;
  // Total and payment method come from the same source, never one from each. A loaded order wins
  // even if its payment method is empty, and the row then shows "—".
  const { totalAmount, paymentMethod } = order ?? summary;
  // A loaded order without items falls back to the products in the route parameters.
  const items = order?.items.length ? order.items : summary.items;
  // Each field falls back on its own, so a loaded name can stand beside a phone number from the
  // summary. The section appears only if all three texts are filled. The icon names serve as React
  // keys and must stay distinct.
  const receiver = [
    { icon: 'xwode', text: order?.contactName || summary.contactName },
    { icon: 'phone', text: order?.contactPhone || summary.contactPhone },
    { icon: 'xshouhuodizhi', text: addNonBreakingSpaces(order?.contactAddress || summary.contactAddress) },
  ] satisfies { icon: IconName; text: string }[];
  // Known only from a loaded order. If it equals the order number, a short note replaces a second
  // copy of the same number; if it is empty, neither row appears.
  const merchantSerial = order?.lianlianTxnSeqno;
  // Without a loaded order the status is taken as "paid". The tag then reads "已支付" rather than
  // "已支付 · 待发货", so it says nothing about shipping.
  const status = order ? order.status : 'paid';
  const banner = getStatusBanner(status);

  // The banner needs a loaded order or at least an order number. With neither, the page starts at
  // the first section.
  return (
    <>
      {(order || orderNumber) && (
        <View style={[styles.status, { backgroundColor: colors[banner.background] }]}>
          <View style={styles.mark}>
            <Icon name={banner.icon} size={28} color={banner.background} strokeWidth={3} />
          </View>
          <View style={styles.words}>
            <AppText kind="heading" color="onAccent" accessibilityRole="header">
              {banner.title}
            </AppText>
            {banner.note && <AppText color="onAccent">{banner.note}</AppText>}
          </View>
        </View>
      )}
      <Section title="订单与对账信息">
        <CopyableRow labelAbove label="商城订单号" value={orderNumber} />
        {merchantSerial === orderNumber && merchantSerial && (
          <DetailRow label="连连商户流水号" value="与商城订单号一致" />
        )}
        {merchantSerial !== orderNumber && merchantSerial && (
          <CopyableRow labelAbove label="连连商户流水号" value={merchantSerial} />
        )}
        <CopyableRow labelAbove label="连连平台单号" value={order?.lianlianPlatformTxno} />
        <DetailRow
          label="支付方式"
          value={order && isUnpaid(order) ? '—' : getPaymentMethodName(paymentMethod, paymentMethod || '—')}
        />
        <DetailRow label="支付时间" value={formatDateTime(order?.paymentTime)} />
        <DetailRow
          label="订单状态"
          value={
            <View>
              <Tag tone={getStatusBadge(status).tone} label={order ? statusBackendToLabel(status) : '已支付'} />
            </View>
          }
        />
      </Section>
      <Section title="商品清单">
        <OrderedProducts showsLineTotals lines={items} />
      </Section>
      {order && hasShipment(order) && (
        <Section title="物流信息">
          <DetailRow label="物流公司" value={order.logisticsCompany || '—'} />
          {order.logisticsCompanyCode && <DetailRow label="快递编码" value={order.logisticsCompanyCode} />}
          <DetailRow copyable={order.trackingNo !== ''} label="运单号" value={order.trackingNo || '—'} />
          <DetailRow label="发货时间" value={formatDateTime(order.shipmentTime)} />
        </Section>
      )}
      {receiver.every(({ text }) => text) && (
        <Section title="收货信息">
          {receiver.map(({ icon, text }) => (
            <View key={icon} style={styles.fact}>
              <Icon name={icon} size={20} color="textSoft" />
              <AppText selectable style={styles.words}>
                {text}
              </AppText>
            </View>
          ))}
        </Section>
      )}
      <OrderCosts total={totalAmount} />
    </>
  );
}

/**
 * Any parcel detail is enough, whatever the status. An order that is "shipped" or "completed" gets
 * the section even without details, with "—" for the company and the tracking number.
 */
const hasShipment = ({ logisticsCompany, logisticsCompanyCode, trackingNo, shipmentTime, status }: MallOrder) =>
  Boolean(logisticsCompany || logisticsCompanyCode || trackingNo || shipmentTime) ||
  status === 'shipped' ||
  status === 'completed';

interface StatusBanner {
  icon: IconName;
  title: string;
  /**
   * Left out for statuses that have no text of their own; the banner then shows just the title.
   */
  note?: string;
  /**
   * Also colours the icon, which sits on a card-coloured disc, so icon and banner always match.
   */
  background: Color;
}

/**
 * The titles here are separate from the tab labels in ORDER_TABS, so a changed label there has to
 * be matched here for the statuses listed by name.
 */
function getStatusBanner(status: string): StatusBanner {
  switch (status) {
    case 'pending':
      return {
        icon: 'alert',
        title: '待付款',
        note: '订单已进入处理，支付完成后将尽快安排发货',
        background: 'warning',
      };
    case 'completed':
      return { icon: 'check', title: '已完成', note: '订单已完成，感谢您的支持', background: 'textSoft' };
    // A shipped order keeps the payment banner. Its progress shows in the status tag, which reads
    // "待收货".
    case 'paid':
    case 'shipped':
      return { icon: 'check', title: '支付成功', note: '您的订单已提交成功', background: 'success' };
    // "cancelled" ends up here and gets the title "已取消". A status that ORDER_TABS lacks, such as
    // "refunded", is shown as received, and an empty one as "—".
    default:
      return { icon: 'xguanyu', title: statusBackendToLabel(status), background: 'textSoft' };
  }
}

/**
 * `words` is shared by the banner and the receiver rows. Its flex lets long text wrap in the space
 * beside the icon.
 */
const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.l, padding: space.xl, borderRadius: radius.l },
  mark: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  words: { flex: 1 },
  fact: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
  },
});
