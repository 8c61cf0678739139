/*
 * Lists the merchant's mall orders by status tab, below a notice for each payment that has no
 * order yet. The screen holds the selected tab and waits for the merchant account; OrderList turns
 * the tab into a server query and loads it page by page. When a mall payment ends, the list
 * reloads. The notices don't wait for the account, so they remain visible even if it fails to
 * load.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText, type Id } from '../../../api/core/fields';
import { getMerchantMallOrders, type TerminalOrder } from '../../../api/mall/merchantMall';
import { Tabs } from '../../../components/controls/Tabs';
import { PagedListView } from '../../../components/lists/PagedListView';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState, ErrorCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { formatYuan } from '../../../services/formats/money';
import { readTerminalOrder } from '../../../services/mall/terminalOrder';
import { mallPayments, retryOrderCreation } from '../../../services/mall/terminalPayment';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useMerchant } from '../../common/useMerchantAccount';
import { useMallPaymentsAndCheck } from '../useMallPaymentsAndCheck';
import { ORDER_TABS, type OrderTab } from './orderStatus';
import { TerminalOrderCard } from './TerminalOrderCard';

/**
 * Goes to both the request and usePagedList, which have to agree on the length of a page.
 */
const PAGE_SIZE = 50;
const NO_ORDERS = <EmptyState title="暂无订单" />;

/** The merchant's orders in the materials mall. */
export function TerminalOrders() {
  // The account can load without yielding a merchant id. The screen then shows the empty state
  // instead of sending a query.
  const { account, merchantId } = useMerchant();
  const [tab, setTab] = useState<OrderTab>('all');
  return (
    <Screen scroll={false} header={<ScreenHeader title="Lumora物料商城订单" />}>
      <Tabs fullWidth tabs={ORDER_TABS} selectedKey={tab} onSelect={setTab} />
      <MissingOrders />
      <View style={styles.orders}>
        <LoadableContent screenData={account} skeleton={<CardsSkeleton withMargins />}>
          {() => (merchantId ? <OrderList merchantId={merchantId} tab={tab} /> : NO_ORDERS)}
        </LoadableContent>
      </View>
    </Screen>
  );
}

/**
 * One text form of the id serves as list key and as route parameter, so the detail page opens the
 * order that was pressed.
 */
const keyOf = ({ id }: TerminalOrder) => readText(id);

function OrderList({ merchantId, tab }: { merchantId: Id; tab: OrderTab }) {
  const navigation = useAppNavigation();
  // The tab key isn't what the server knows: "pending_receipt" is sent as "shipped". For "all" the
  // status is undefined, so the query names no status.
  const status = ORDER_TABS.find(({ key }) => key === tab)?.status;
  const orders = usePagedList(
    { merchant_id: merchantId, status },
    (wanted, page) => getMerchantMallOrders({ ...wanted, page, pageSize: PAGE_SIZE }),
    { keyOf, pageSize: PAGE_SIZE, whenRefused: 'none' },
  );
  // The effect below subscribes once, yet this calls the reload of the latest render. A directly
  // captured reload would remain the one from the first render, even after a change of tab.
  const showNewOrder = useEffectEvent(orders.reload);
  // onEnd's return value becomes the effect's cleanup, which ends the subscription when the list
  // unmounts.
  useEffect(() => mallPayments.onEnd(() => showNewOrder()), []);
  return (
    <PagedListView
      list={orders}
      keyOf={keyOf}
      empty={NO_ORDERS}
      renderItem={({ item }) => (
        <TerminalOrderCard
          order={readTerminalOrder(item)}
          onPress={() => navigation.navigate('TerminalOrderDetail', { orderId: keyOf(item) })}
        />
      )}
    />
  );
}

/** Lists payments whose orders couldn't be created yet. The user can try again, and must not pay a second time. */
function MissingOrders() {
  // Holds only payments of the signed-in user. The hook also checks open payments whenever the
  // screen becomes visible, so an entry can disappear without a retry.
  const { missingOrders } = useMallPaymentsAndCheck();
  if (missingOrders.length === 0) return null;
  // Retrying passes on the existing payment to create its order; it doesn't start another payment.
  return (
    <View style={styles.missingOrders}>
      {missingOrders.map(({ payment, reason }) => (
        <ErrorCard
          key={payment.requestId}
          message={`${formatYuan(payment.info.total)} 已付款，尚未查到订单，请勿重复付款。${reason}`}
          onRetry={() => void retryOrderCreation(payment)}
        />
      ))}
    </View>
  );
}

/**
 * The screen itself doesn't scroll, so the list needs flex to fill the height left below the tabs
 * and notices.
 */
const styles = StyleSheet.create({
  orders: { flex: 1 },
  missingOrders: { gap: space.s, paddingHorizontal: space.l, paddingTop: space.m },
});
