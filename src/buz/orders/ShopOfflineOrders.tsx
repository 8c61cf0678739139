import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { TextLink } from '../../components/controls/TextLink';
import { DateRangeSheet } from '../../components/layers/DateRangeSheet';
import { Sheet } from '../../components/layers/Sheet';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, MIN_TOUCH_SIZE, space } from '../../components/tokens';
import { BehindOrder } from '../../domains/money/BehindOrder';
import { usePagedList } from '../../hooks/usePagedList';
import { useReportEarlierResults } from '../../hooks/useReportEarlierResults';
import { dismissKeyboard } from '../../platform/view/enterKey';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { scheduleOf } from '../../services/wallet/offlineDividend';
import { OrderFilters } from './OrderFilters';
import { OrderSums } from './OrderSums';
import { asRefunded, tellEarlierRefunds, useRefunds } from './refunds';
import { RefundSheet } from './RefundSheet';
import { ShopOrderCard } from './ShopOrderCard';
import { useOrderFilter, type OrderFilter } from './useOrderFilter';
import { useWantedOrder } from './useWantedOrder';

/** From here on the filters above the list are out of sight. */
const FILTERS_HEIGHT = 140;

const keyOf = ({ id }: ShopOfflineOrder) => readText(id);
const numberOf = ({ orderNumber }: ShopOfflineOrder) => readText(orderNumber);

/** What was paid at the shop's counter, and the way to give it back. */
export const ShopOfflineOrders = () => (
  <BehindOrder title="线下订单详情" seeking={useWantedOrder()}>
    <OfflineOrders />
  </BehindOrder>
);

function OfflineOrders() {
  const navigation = useAppNavigation();
  const { profitRatio } = useParams('ShopOfflineOrders');
  const filter = useOrderFilter();
  const [sheet, setSheet] = useState<'filter' | 'days'>();
  const [isScrolled, setScrolled] = useState(false);
  const [toRefund, setToRefund] = useState<ShopOfflineOrder>();
  const refunds = useRefunds();
  useReportEarlierResults(tellEarlierRefunds);
  const { period: days, keyword, methods, status } = filter;
  const list = usePagedList(
    { days, keyword, methods, status },
    (wanted, page) => {
      const { first, last } = wanted.days.daysForServer();
      return apiService.getMyShopOfflineOrders({
        page,
        pageSize: 20,
        orderKeyword: wanted.keyword,
        paymentMethods: [...wanted.methods],
        orderStatuses: wanted.status.codes && [...wanted.status.codes],
        startDate: first,
        endDate: last,
      });
    },
    { keyOf, whenRefused: 'none' },
  );

  const search = () => {
    dismissKeyboard();
    // The same word once more asks for what has been paid meanwhile.
    if (filter.words.trim() === filter.keyword) list.refresh();
    else filter.search();
  };

  const renew = useEffectEvent(list.reload);
  useEffect(
    () =>
      useRefunds.subscribe((now, before) => (now.done !== before.done || now.unclear !== before.unclear) && renew()),
    [],
  );

  const orders = list.items.map((order) => ({
    ...asRefunded(order, refunds),
    profitRatio: order.profitRatio ?? profitRatio,
  }));

  const pickDays = () => setSheet('days');
  return (
    <Screen scroll={false} header={<ScreenHeader title="线下订单" />}>
      <View style={styles.fill}>
        <PagedListView
          list={{ ...list, items: orders }}
          keyOf={keyOf}
          extraData={refunds}
          onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > FILTERS_HEIGHT)}
          ListHeaderComponent={
            <View style={styles.head}>
              <OrderFilters filter={{ ...filter, search }} onPickDays={pickDays} />
              {list.phase === 'ready' && <OrderSums filter={filter} orders={orders} isPart={list.hasNextPage} />}
            </View>
          }
          renderItem={({ item }) => (
            <ShopOrderCard
              order={item}
              isRefunding={refunds.running.includes(numberOf(item))}
              onPress={() => navigation.navigate('ShopOfflineOrderDetail', { order: item })}
              onOpenSchedule={() => navigation.navigate('OrderDividendSchedule', scheduleOf(item, 'merchant'))}
              onRefund={() => numberOf(item) && setToRefund(item)}
            />
          )}
          empty={<Nothing filter={filter} />}
        />
        {isScrolled && <FilterBar filter={filter} onPress={() => setSheet('filter')} />}
      </View>
      <Sheet visible={sheet === 'filter'} title="筛选订单" onClose={() => setSheet(undefined)}>
        <OrderFilters onCard filter={{ ...filter, search }} onPickDays={pickDays} />
      </Sheet>
      <DateRangeSheet
        hasClearButton
        filter={filter.period}
        visible={sheet === 'days'}
        title="选择日期范围"
        missingDaysMessage="请同时选择开始日期和结束日期"
        initialRange={filter.period.days()}
        onClose={() => setSheet(undefined)}
      />
      <RefundSheet order={toRefund} onClose={() => setToRefund(undefined)} />
    </Screen>
  );
}

/** In the place of the filters for people who have scrolled past them. It lies over the list, which stays as it is. */
const FilterBar = ({ filter, onPress }: { filter: OrderFilter; onPress: () => void }) => (
  <View style={styles.bar}>
    <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.fill}>
      {[filter.periodName, filter.methodNames, filter.status.label].join(' · ')}
    </AppText>
    <TextLink icon="filter" label="筛选" onPress={onPress} />
  </View>
);

function Nothing({ filter }: { filter: OrderFilter }) {
  if (filter.keyword) return <EmptyState title="未找到包含该关键字的订单" hint="可修改关键字后点搜索或清空" />;
  const isNarrowed = filter.period.period !== 'all' || filter.methods.length > 0 || filter.status.key !== 'all';
  if (isNarrowed)
    return <EmptyState title="当前筛选条件下暂无订单" hint="可调整日期、支付方式、订单状态或订单号搜索" />;
  return <EmptyState title="暂无线下订单" hint="使用码牌产生的订单将在此展示" />;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { gap: space.m, paddingBottom: space.m },
  bar: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
    backgroundColor: colors.background,
  },
});
