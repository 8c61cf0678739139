/*
 * Looks up one order in the list from useOfflineOrders and prints it as a receipt. If the order
 * isn't there when the screen opens, the list is loaded once more before the screen may say that
 * the order doesn't exist. Until that reload has ended, or if it has failed, the list is withheld
 * from LoadableContent, so the user sees the loading or failure state instead of a wrong "not
 * found". Once found, the order goes to OrderReceipt, which needs nothing else from the list.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readFlag, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { DashedLine } from '../../../components/lists/DashedLine';
import { ReceiptLine, ReceiptPaper } from '../../../components/lists/ReceiptPaper';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import {
  consumerDividendRightYuan,
  createDividendScheduleParams,
  formatDividendFormula,
} from '../../../services/wallet/offlineDividend';
import { formatOrderRegion, getPaymentMethodLabel, getUnpaidStatusLabel } from '../../../services/wallet/orderTexts';
import { useOfflineOrders } from './useOfflineOrders';

/**
 * One payment at a shop's counter. The server can't return a single order, so this screen uses the list of all orders.
 */
export function OfflineOrderDetail() {
  const orderId = readText(useParams('OfflineOrderDetail').orderId);
  const orders = useOfflineOrders();
  // Both ids pass through readText, so they are compared in the same form. The check on orderId
  // matters when the route carries no id: without it, a row whose id is also blank would match and
  // a stranger order would open.
  const order = readRows(orders.data?.list).find(({ id }) => orderId && readText(id) === orderId);
  /**
   * Whether the list of orders was loaded again. The first list may come from another screen, and be older than this
   * order.
   */
  const [isReloaded, setIsReloaded] = useState(false);
  // As an effect event, this can read the current order and list without making them dependencies.
  // The effect below can then keep its empty list and not reload each time the data changes.
  const reloadIfMissing = useEffectEvent(async () => {
    // An order that is already in the list causes no request.
    if (!order) await orders.reload();
  });
  // The void keeps the effect from returning a promise, which React would take for a cleanup
  // function. The flag is also set when no reload was needed, so it really means that the check is
  // over.
  useEffect(() => void reloadIfMissing().then(() => setIsReloaded(true)), []);
  // Say the list holds order 1 and the screen wants order 2. This is true at first. If the reload
  // brings order 2, it turns false and the receipt appears. If the reload succeeds without it, it
  // is false as well, and the empty state appears. If the reload fails, it stays true, and the
  // failure is shown.
  const isOrderMissing = !order && (!isReloaded || orders.failure !== undefined);
  return (
    <Screen header={<ScreenHeader title="线下订单详情" />}>
      <LoadableContent
        screenData={isOrderMissing ? { ...orders, data: undefined } : orders}
        skeleton={<CardsSkeleton />}
      >
        {() => (order ? <OrderReceipt order={order} /> : <EmptyState title="订单信息不存在" />)}
      </LoadableContent>
    </Screen>
  );
}

function OrderReceipt({ order }: { order: OfflineOrder }) {
  const navigation = useAppNavigation();
  // As on the order card, a label here means unpaid. It switches the names of the time and the
  // sum, and hides the dividend lines.
  const unpaidLabel = getUnpaidStatusLabel(order);
  // The unpaid label wins over the refund. Only an order that is paid and not refunded has no
  // status label, and that is also the condition for the schedule button. A refunded order
  // therefore still shows its dividend right, but no button.
  const statusLabel = unpaidLabel ?? (readFlag(order.isRefunded) ? '已退款' : undefined);
  return (
    <>
      <ReceiptPaper>
        <View style={styles.shop}>
          <AppText kind="small" color="textFaint">
            店铺名称
          </AppText>
          <AppText kind="heading" center>
            {readText(order.shopName) || '-'}
          </AppText>
          {statusLabel && <Tag tone="neutral" label={statusLabel} />}
        </View>
        <ReceiptLine label="订单号" value={order.orderNumber} />
        <ReceiptLine label="支付订单号" value={order.paymentOrderNo} />
        <ReceiptLine label="支付方式" value={getPaymentMethodLabel(order)} />
        <ReceiptLine label={unpaidLabel ? '下单时间' : '支付时间'} value={order.createdAt} />
        <ReceiptLine label="城市/地区" value={formatOrderRegion(order)} />
        <ReceiptLine label="店铺地址" value={order.shopAddress} />
        <View style={styles.tear}>
          <DashedLine />
        </View>
        <View style={styles.sum}>
          <AppText strong>{unpaidLabel ? '订单金额' : '支付金额'}</AppText>
          <Amount size="m" value={order.amount} />
        </View>
        {!unpaidLabel && (
          <>
            <View style={styles.sum}>
              <AppText strong>分红权</AppText>
              <Amount size="l" color="accentText" value={consumerDividendRightYuan(order)} />
            </View>
            <AppText kind="small" color="textFaint" style={styles.formula}>
              {formatDividendFormula(order)}
            </AppText>
          </>
        )}
      </ReceiptPaper>
      {!statusLabel && (
        <Button
          hasArrow
          label="查看订单分红"
          onPress={() =>
            navigation.navigate('OrderDividendSchedule', {
              ...createDividendScheduleParams(order),
              fromOrderDetail: true,
            })
          }
        />
      )}
    </>
  );
}

/**
 * The formula's negative top margin draws it closer to the dividend sum that it explains.
 */
const styles = StyleSheet.create({
  shop: { alignItems: 'center', gap: space.xs, marginBottom: space.m },
  tear: { marginTop: space.s },
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  formula: { marginTop: -space.s, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
