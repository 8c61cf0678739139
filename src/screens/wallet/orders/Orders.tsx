import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readRows, readText } from '../../../api/core/fields';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { IconButton } from '../../../components/controls/IconButton';
import { SearchField } from '../../../components/controls/SearchField';
import { Segments } from '../../../components/controls/Segments';
import { Tabs } from '../../../components/controls/Tabs';
import { DaysFilter, FilterGroup, FilterSheet } from '../../../components/layers/FilterSheet';
import { PagedList } from '../../../components/lists/PagedList';
import { Empty } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { BehindOrder } from '../../../domains/money/BehindOrder';
import { useShownList } from '../../../hooks/useShownList';
import { toDay } from '../../../services/formats/calendar';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { noteSeen } from '../../../services/payment/counterPayments';
import { scheduleOf } from '../../../services/wallet/offlineDividend';
import { filterOrders, NO_FILTER, placesOf, type Dividend, type OrderFilter } from './filterOrders';
import { OfflineOrderCard } from './OfflineOrderCard';
import { useOfflineOrders } from './useOfflineOrders';
import { useWantedOrder } from './useWantedOrder';

const KINDS = [
  { key: 'offline', label: '线下订单' },
  { key: 'online', label: '线上订单' },
] as const;

const ONLINE_STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'pending', label: '待付款' },
  { key: 'toShip', label: '待发货' },
  { key: 'toReceive', label: '待收货/待使用' },
  { key: 'toRate', label: '待评价' },
  { key: 'afterSale', label: '退款/售后' },
] as const;

const DIVIDENDS: { key: Dividend; label: string }[] = [
  { key: 'all', label: '全部' },
  { key: 'in_progress', label: '分红进行中' },
  { key: 'ended', label: '分红已结束' },
];

const NOTHING = <Empty title="暂无相关订单" hint="可以在首页逛逛，发现更多好物" />;

/** What the consumer has paid: at counters, and online, where the platform has nothing to list yet. */
export function Orders() {
  const seeking = useWantedOrder();
  return (
    <BehindOrder title="线下订单详情" seeking={seeking}>
      <AllOrders seeking={seeking} />
    </BehindOrder>
  );
}

function AllOrders({ seeking }: { seeking: boolean }) {
  const params = useParams('Orders');
  const [kind, setKind] = useState<(typeof KINDS)[number]['key']>('offline');
  /** Outlives a look at the other list. */
  const [filter, setFilter] = useState(NO_FILTER);
  const [status, setStatus] = useState(
    () => ONLINE_STATUSES.find(({ key }) => key === params.status)?.key ?? ONLINE_STATUSES[0].key,
  );
  // A notice leads to an order that was paid at a counter, also while the other list is open.
  if (seeking && kind !== 'offline') setKind('offline');
  return (
    <Screen scroll={false} header={<ScreenHeader title="我的订单" />}>
      <View style={styles.kinds}>
        <Segments choices={KINDS} chosen={kind} onChoose={setKind} />
      </View>
      {kind === 'offline' ? (
        <OfflineOrders filter={filter} setFilter={setFilter} />
      ) : (
        <>
          <Tabs wide tabs={ONLINE_STATUSES} chosen={status} onChoose={setStatus} />
          {NOTHING}
        </>
      )}
    </Screen>
  );
}

const keyOf = ({ id }: { id: unknown }) => readText(id);

interface OfflineProps {
  filter: OrderFilter;
  setFilter: (filter: OrderFilter) => void;
}

function OfflineOrders({ filter, setFilter }: OfflineProps) {
  const navigation = useAppNavigation();
  const orders = useOfflineOrders();
  const rows = readRows(orders.data?.list);
  useEffect(
    () => void noteSeen(readRows(orders.data?.list).map(({ orderNumber }) => readText(orderNumber))),
    [orders.data],
  );
  const list = useShownList(orders, filterOrders(rows, filter));
  const [choosing, setChoosing] = useState(false);
  const change = (changes: Partial<OrderFilter>) => setFilter({ ...filter, ...changes });
  const { days, place, dividend } = filter;
  const isNarrowed = Boolean(days.first || days.last || place) || dividend !== 'all';

  const places = (
    <>
      <Chip label="全部" selected={!place} onPress={() => change({ place: undefined })} />
      {placesOf(rows).map((name) => (
        <Chip key={name} label={name} selected={name === place} onPress={() => change({ place: name })} />
      ))}
    </>
  );

  return (
    <>
      <View style={styles.search}>
        <SearchField
          ground="card"
          placeholder="搜索我的订单"
          value={filter.words}
          onChangeText={(words) => change({ words })}
        />
        <IconButton
          name="filter"
          size={22}
          color={isNarrowed ? 'accentText' : 'ink'}
          label={isNarrowed ? '筛选订单，已筛选' : '筛选订单'}
          onPress={() => setChoosing(true)}
        />
      </View>
      <PagedList
        list={list}
        keyOf={keyOf}
        renderItem={({ item }) => (
          <OfflineOrderCard
            order={item}
            onPress={() => navigation.navigate('OfflineOrderDetail', { orderId: readText(item.id) })}
            onOpenSchedule={() => navigation.navigate('OrderDividendSchedule', scheduleOf(item))}
          />
        )}
        ListHeaderComponent={
          <View style={styles.chips}>
            <ChipRow of="地区">{places}</ChipRow>
            <Segments
              small
              label="分红"
              choices={DIVIDENDS}
              chosen={dividend}
              onChoose={(key) => change({ dividend: key })}
            />
          </View>
        }
        contentContainerStyle={styles.list}
        empty={NOTHING}
      />
      <FilterSheet
        visible={choosing}
        title="筛选订单"
        onReset={() => {
          setFilter({ ...NO_FILTER, words: filter.words });
          setChoosing(false);
        }}
        onConfirm={() => setChoosing(false)}
        onClose={() => setChoosing(false)}
      >
        <FilterGroup title="城市 / 区域">{places}</FilterGroup>
        <DaysFilter range={days} latest={toDay()} onChange={(range) => change({ days: range })} />
      </FilterSheet>
    </>
  );
}

const styles = StyleSheet.create({
  kinds: { paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingBottom: space.s,
  },
  chips: { gap: space.m, paddingBottom: space.m },
  list: { paddingTop: space.xs },
});
