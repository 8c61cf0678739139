import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readFlag, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { Amount } from '../../../components/figures/Amount';
import { DashedLine } from '../../../components/lists/DashedLine';
import { Receipt, ReceiptLine } from '../../../components/lists/Receipt';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { consumerDividendRightYuan, dividendFormula, scheduleOf } from '../../../services/wallet/offlineDividend';
import { methodOf, placeOf, unpaidWord } from '../../../services/wallet/orderWords';
import { useOfflineOrders } from './useOfflineOrders';

/** One payment at a counter. The platform tells of single orders only in its list of all. */
export function OfflineOrderDetail() {
  const orderId = readText(useParams('OfflineOrderDetail').orderId);
  const orders = useOfflineOrders();
  const order = readRows(orders.data?.list).find(({ id }) => orderId && readText(id) === orderId);
  /** What another page has loaded may be older than the order. */
  const [isAsked, setIsAsked] = useState(false);
  const ask = useEffectEvent(async () => {
    if (!order) await orders.reload();
  });
  useEffect(() => void ask().then(() => setIsAsked(true)), []);
  const isUnknown = !order && (!isAsked || orders.failure !== undefined);
  return (
    <Screen header={<ScreenHeader title="线下订单详情" />}>
      <LoadedContent screenData={isUnknown ? { ...orders, data: undefined } : orders} skeleton={<CardsSkeleton />}>
        {() => (order ? <Order order={order} /> : <EmptyState title="订单信息不存在" />)}
      </LoadedContent>
    </Screen>
  );
}

function Order({ order }: { order: OfflineOrder }) {
  const navigation = useAppNavigation();
  const unpaid = unpaidWord(order);
  const standing = unpaid ?? (readFlag(order.isRefunded) ? '已退款' : undefined);
  return (
    <>
      <Receipt>
        <View style={styles.shop}>
          <AppText kind="small" color="textFaint">
            店铺名称
          </AppText>
          <AppText kind="heading" center>
            {readText(order.shopName) || '-'}
          </AppText>
          {standing && <Tag tone="neutral" label={standing} />}
        </View>
        <ReceiptLine label="订单号" value={order.orderNumber} />
        <ReceiptLine label="支付订单号" value={order.paymentOrderNo} />
        <ReceiptLine label="支付方式" value={methodOf(order)} />
        <ReceiptLine label={unpaid ? '下单时间' : '支付时间'} value={order.createdAt} />
        <ReceiptLine label="城市/地区" value={placeOf(order)} />
        <ReceiptLine label="店铺地址" value={order.shopAddress} />
        <View style={styles.tear}>
          <DashedLine />
        </View>
        <View style={styles.sum}>
          <AppText strong>{unpaid ? '订单金额' : '支付金额'}</AppText>
          <Amount size="m" value={order.amount} />
        </View>
        {!unpaid && (
          <>
            <View style={styles.sum}>
              <AppText strong>分红权</AppText>
              <Amount size="l" color="accentText" value={consumerDividendRightYuan(order)} />
            </View>
            <AppText kind="small" color="textFaint" style={styles.formula}>
              {dividendFormula(order)}
            </AppText>
          </>
        )}
      </Receipt>
      {!standing && (
        <Button
          hasArrow
          label="查看订单分红"
          onPress={() => navigation.navigate('OrderDividendSchedule', scheduleOf(order))}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  shop: { alignItems: 'center', gap: space.xs, marginBottom: space.m },
  tear: { marginTop: space.s },
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  formula: { marginTop: -space.s, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
