/*
 * Shows the user's orders in two lists, offline and online, of which only the selected one is
 * mounted. `AllOrders` holds the selected kind, the shared filter and the online tab above both
 * lists, so these survive a switch. Each list narrows its rows on the device with the functions
 * from `filterOrders` and hands them through `useDataAsPagedList` to a `PagedListView`. A request
 * to open one particular order is handled above all this and forces the offline list.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readRows, readText } from '../../../api/core/fields';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { Tabs } from '../../../components/controls/Tabs';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { HideWhileOpeningOrder } from '../../../domains/money/HideWhileOpeningOrder';
import { useDataAsPagedList } from '../../../hooks/useDataAsPagedList';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { markOrderResultsRead } from '../../../services/payment/counterPayments';
import { createDividendScheduleParams } from '../../../services/wallet/offlineDividend';
import {
  filterOfflineOrders,
  filterOnlineOrders,
  getCitiesAndDistricts,
  NO_FILTER,
  type DividendStatus,
} from './filterOrders';
import { OfflineOrderCard } from './OfflineOrderCard';
import { OnlineOrderCard } from './OnlineOrderCard';
import { OrderSearch, type OrderSearchProps } from './OrderSearch';
import { useOfflineOrders } from './useOfflineOrders';
import { useOpenRequestedOrder } from './useOpenRequestedOrder';

/**
 * `as const` keeps the keys as literal types, from which the type of `kind` is derived.
 * `AllOrders` shows the online list for every key except 'offline', so a third kind would need its
 * own branch there.
 */
const KINDS = [
  { key: 'offline', label: '线下订单' },
  { key: 'online', label: '线上订单' },
] as const;

/**
 * Serves both the tabs and the chips in the filter sheet. The keys are compared directly with the
 * `status` of an order, except 'all', which lets every status pass.
 */
const ONLINE_STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'pending', label: '待付款' },
  { key: 'toShip', label: '待发货' },
  { key: 'toReceive', label: '待收货/待使用' },
  { key: 'toRate', label: '待评价' },
  { key: 'afterSale', label: '退款/售后' },
] as const;

const DIVIDENDS: { key: DividendStatus; label: string }[] = [
  { key: 'all', label: '全部' },
  { key: 'in_progress', label: '分红进行中' },
  { key: 'ended', label: '分红已结束' },
];

/** Always empty, because the server has no list of online orders yet. */
const ONLINE_ORDERS = {
  dataKey: 'online orders',
  data: [] as OfflineOrder[],
  isSignedOut: false,
  // There is nothing to load again, so this resolves at once. It lets the constant take the place
  // of a loading hook's result in `useDataAsPagedList`.
  reload: async () => {},
};

const NO_ORDERS = <EmptyState title="暂无相关订单" hint="可以在首页逛逛，发现更多好物" />;

/** The user's orders: payments at shops' counters and online orders. */
export function Orders() {
  // Called outside the wrapper, so the search for the order goes on whatever the wrapper shows
  // meanwhile.
  const isOpeningOrder = useOpenRequestedOrder();
  return (
    <HideWhileOpeningOrder title="线下订单详情" isOpeningOrder={isOpeningOrder}>
      <AllOrders isOpeningOrder={isOpeningOrder} />
    </HideWhileOpeningOrder>
  );
}

/**
 * Changes `kind` while rendering, which makes React render again at once with the new value
 * instead of showing the wrong list first. The check `kind !== 'offline'` ends this after one
 * extra pass; without it, React would render in a loop.
 */
function AllOrders({ isOpeningOrder }: { isOpeningOrder: boolean }) {
  const [kind, setKind] = useState<(typeof KINDS)[number]['key']>('offline');
  /** The filter stays when the user switches between the two lists. */
  const [filter, setFilter] = useState(NO_FILTER);
  const { status: initialStatus } = useParams('Orders');
  // The route parameter only sets the first tab, because `useState` ignores its argument after the
  // first render. For example, 'toShip' preselects 待发货, while a missing or unknown value gives
  // 'all'. The tab becomes visible only when the user switches to online orders.
  const [status, setStatus] = useState<string>(ONLINE_STATUSES.find(({ key }) => key === initialStatus)?.key ?? 'all');
  // A notification refers to an order that was paid at a counter, so switch to that list.
  if (isOpeningOrder && kind !== 'offline') setKind('offline');
  return (
    <Screen scroll={false} header={<ScreenHeader title="我的订单" />}>
      <View style={styles.kinds}>
        <SegmentedControl options={KINDS} selectedKey={kind} onSelect={setKind} />
      </View>
      {kind === 'offline' ? (
        <OfflineOrders filter={filter} setFilter={setFilter} />
      ) : (
        <OnlineOrders filter={filter} setFilter={setFilter} status={status} onStatus={setStatus} />
      )}
    </Screen>
  );
}

/**
 * Accepts `id` as `unknown`, so that any kind of row with an `id` fits. It stands outside the
 * components, so the lists get the same function on each render.
 */
const keyOf = ({ id }: { id: unknown }) => readText(id);

/**
 * Loads the payments at counters once and applies the filter locally, so a change of filter needs
 * no request. The dividend control sits above the list, but it writes to the same filter object as
 * the sheet.
 */
function OfflineOrders({ filter, setFilter }: OrderSearchProps) {
  const navigation = useAppNavigation();
  const orders = useOfflineOrders();
  // These are the unfiltered rows. The place chips are built from them too, so selecting one city
  // doesn't make the other chips disappear.
  const rows = readRows(orders.data?.list);
  // Marks the results of all loaded orders as read, including those that the filter hides. It
  // depends on `orders.data` and reads the rows from it again, so typing in the search field
  // doesn't trigger it. `void` discards the result, because React would take a returned value for
  // a cleanup function.
  useEffect(
    () => void markOrderResultsRead(readRows(orders.data?.list).map(({ orderNumber }) => readText(orderNumber))),
    [orders.data],
  );
  const list = useDataAsPagedList(orders, filterOfflineOrders(rows, filter));
  const { place, dividend } = filter;

  // The leading `undefined` stands for no place. It equals `filter.place` while none is selected,
  // which highlights the 全部 chip, and pressing that chip clears the place. The same chips appear
  // twice, in the filter sheet and above the list, and stay in step because both read `filter`.
  const places = [undefined, ...getCitiesAndDistricts(rows)].map((name) => (
    <Chip
      key={name ?? ''}
      label={name ?? '全部'}
      selected={name === place}
      onPress={() => setFilter({ ...filter, place: name })}
    />
  ));

  // `hasOwnFilter` also looks at the dividend, although its control is outside the sheet. The
  // reset button in the sheet clears the dividend too, so the filter button has to show that it is
  // active.
  return (
    <>
      <OrderSearch
        filter={filter}
        setFilter={setFilter}
        filterTitle="城市 / 区域"
        hasOwnFilter={place !== undefined || dividend !== 'all'}
      >
        {places}
      </OrderSearch>
      <PagedListView
        list={list}
        keyOf={keyOf}
        renderItem={({ item }) => (
          <OfflineOrderCard
            order={item}
            onPress={() => navigation.navigate('OfflineOrderDetail', { orderId: readText(item.id) })}
            onOpenSchedule={() => navigation.navigate('OrderDividendSchedule', createDividendScheduleParams(item))}
          />
        )}
        ListHeaderComponent={
          <View style={styles.chips}>
            <ChipRow accessibilityLabel="地区">{places}</ChipRow>
            <SegmentedControl
              small
              label="分红"
              options={DIVIDENDS}
              selectedKey={dividend}
              onSelect={(key) => setFilter({ ...filter, dividend: key })}
            />
          </View>
        }
        contentContainerStyle={styles.list}
        empty={NO_ORDERS}
      />
    </>
  );
}

interface OnlineProps extends OrderSearchProps {
  /** The selected tab. */
  status: string;
  /**
   * Changes the tab only. The status selected in the filter sheet is kept separately, in
   * `filter.status`.
   */
  onStatus: (status: string) => void;
}

/**
 * Two statuses meet here: `status` is the tab and `filter.status` comes from the sheet. While the
 * sheet's status isn't 'all', switching tabs moves the highlight but doesn't change which orders
 * match.
 */
function OnlineOrders({ filter, setFilter, status, onStatus }: OnlineProps) {
  const list = useDataAsPagedList(ONLINE_ORDERS, filterOnlineOrders(ONLINE_ORDERS.data, filter, status));
  return (
    <>
      <OrderSearch filter={filter} setFilter={setFilter} filterTitle="订单状态" hasOwnFilter={filter.status !== 'all'}>
        {ONLINE_STATUSES.map(({ key, label }) => (
          <Chip
            key={key}
            label={label}
            selected={key === filter.status}
            onPress={() => setFilter({ ...filter, status: key })}
          />
        ))}
      </OrderSearch>
      <Tabs fullWidth tabs={ONLINE_STATUSES} selectedKey={status} onSelect={onStatus} />
      <PagedListView
        list={list}
        keyOf={keyOf}
        renderItem={({ item }) => <OnlineOrderCard order={item} />}
        empty={NO_ORDERS}
      />
    </>
  );
}

const styles = StyleSheet.create({
  kinds: { paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  chips: { gap: space.m, paddingBottom: space.m },
  list: { paddingTop: space.xs },
});
