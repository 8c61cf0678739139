/*
 * Lists the shop's sample orders with a search field and status tabs, and can pass straight on to
 * a single order. The outer component deals with the order id in the route params: it clears the
 * param, then opens the order or reports that it wasn't found. The inner one holds the tab, the
 * search text and the order being accepted, and derives the visible cards from them on each
 * render. Both read the orders from the same hook.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../../api/core/fields';
import { SearchField } from '../../../components/controls/SearchField';
import { Tabs } from '../../../components/controls/Tabs';
import { EmptyState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { HideWhileOpeningOrder } from '../../../domains/money/HideWhileOpeningOrder';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { presentAlert } from '../../../platform/alerts/alert';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { AcceptSampleOrderSheet, confirmAndCancelSampleOrder } from './AcceptSampleOrderSheet';
import { filterSampleOrders, STATUSES } from './orderDetails';
import { SampleOrderCard } from './SampleOrderCard';
import { useSampleOrders } from './useSampleOrders';

/**
 * The list calls the status `pending_shipment` "待发货" (to be shipped), but the order itself shows "待接单" (to be
 * accepted).
 */
const TABS = [
  { key: 'all', label: '全部' },
  ...Object.entries(STATUSES).map(([key, { label }]) => ({
    key,
    label: key === 'pending_shipment' ? '待发货' : label,
  })),
];

/** Sample list of the shop's delivery orders. If the page was opened for one order, this order opens at once. */
export function ShopOrders() {
  const navigation = useAppNavigation();
  // An empty text means that no order is to be opened.
  const wanted = readText(useParams('ShopOrders').initialOrderId);
  // Keeps the id from the first render, since the param is cleared soon after. The list starts
  // with it as search text.
  const [initialSearch] = useState(wanted);
  const orders = useSampleOrders();
  // As an effect event, it sees the current orders without making the effect depend on them, so a
  // change to the orders doesn't open the page again.
  const openWanted = useEffectEvent(() => {
    // Clearing the param makes `wanted` empty on the next render, so the list is there when the
    // user comes back. The lookup below still works, because this call keeps the old value.
    navigation.setParams({ initialOrderId: undefined });
    // The param may hold either the id or the order number, but it must match exactly.
    const order = orders.find(({ id, orderNumber }) => id === wanted || orderNumber === wanted);
    if (order) navigation.navigate('ShopOrderDetail', { order });
    else presentAlert('提示', '未找到该订单，已为您打开店铺订单列表');
  });
  useEffect(() => {
    if (wanted) openWanted();
  }, [wanted]);
  return (
    <HideWhileOpeningOrder sample title="订单详情" isOpeningOrder={wanted !== ''}>
      <OrderList initialSearch={initialSearch} />
    </HideWhileOpeningOrder>
  );
}

function OrderList({ initialSearch }: { initialSearch: string }) {
  const navigation = useAppNavigation();
  const orders = useSampleOrders();
  const [status, setStatus] = useState('all');
  const [searchText, setSearchText] = useState(initialSearch);
  // Holds the number rather than the order, so the sheet gets the current record. It is looked up
  // in all orders, not just the shown ones, so a filter that hides the card doesn't close the
  // sheet.
  const [acceptedNumber, setAcceptedNumber] = useState<string>();
  // Tab and search apply together. If nothing is left, the empty state offers to clear the search
  // when there is one, and doing so keeps the chosen tab.
  const shown = filterSampleOrders(orders, status, searchText);
  // Takes the filters along with the count, and returns the ref that the Screen needs for
  // scrolling.
  const page = useResultCountAnnouncement([status, searchText], shown.length);

  return (
    <Screen
      scrollRef={page}
      header={
        <>
          <ScreenHeader sample title="店铺订单" />
          <View style={styles.search}>
            <SearchField
              background="card"
              placeholder="搜索订单号、商品、客户"
              value={searchText}
              onChangeText={setSearchText}
            />
          </View>
          <Tabs fullWidth tabs={TABS} selectedKey={status} onSelect={setStatus} />
        </>
      }
      refreshControl={<PullToRefresh refreshing={false} />}
    >
      {shown.map((order) => (
        <SampleOrderCard
          key={order.id}
          order={order}
          onPress={() => navigation.navigate('ShopOrderDetail', { order })}
          onAccept={() => setAcceptedNumber(order.orderNumber)}
          onCancel={() => void confirmAndCancelSampleOrder(order)}
          onTrack={() => navigation.navigate('RiderTrack', { order })}
        />
      ))}
      {shown.length === 0 && (
        <EmptyState
          title={searchText ? '未找到相关订单' : '暂无订单'}
          action={searchText ? { label: '清除搜索', onPress: () => setSearchText('') } : undefined}
        />
      )}
      <AcceptSampleOrderSheet
        order={orders.find(({ orderNumber }) => orderNumber === acceptedNumber)}
        onClose={() => setAcceptedNumber(undefined)}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.xs },
});
