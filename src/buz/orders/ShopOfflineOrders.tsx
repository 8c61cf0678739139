/*
 * Lists the payments at the shop's counter, with filters, totals and refunds. `useOrderFilter`
 * holds what the user has chosen, and `usePagedList` turns it into requests for pages of 20. The
 * loaded orders are then combined with the refund state shared through `useRefunds`, and these
 * combined orders feed the cards, the totals and the pages opened from here. When a refund
 * finishes or ends with an unknown outcome, the list reloads. While a requested order is being
 * opened, `HideWhileOpeningOrder` wraps the page.
 */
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
import { HideWhileOpeningOrder } from '../../domains/money/HideWhileOpeningOrder';
import { usePagedList } from '../../hooks/usePagedList';
import { useReportEarlierResults } from '../../hooks/useReportEarlierResults';
import { dismissKeyboard } from '../../platform/view/enterKey';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { createDividendScheduleParams } from '../../services/wallet/offlineDividend';
import { OrderFilters } from './OrderFilters';
import { OrderTotals } from './OrderTotals';
import { markIfRefunded, reportEarlierRefunds, useRefunds } from './refunds';
import { RefundSheet } from './RefundSheet';
import { ShopOfflineOrderCard } from './ShopOfflineOrderCard';
import { useOpenRequestedOrder } from './useOpenRequestedOrder';
import { useOrderFilter, type OrderFilter } from './useOrderFilter';

/** When the list has scrolled further than this, the filters above it are out of sight. */
const FILTERS_HEIGHT = 140;

/**
 * Identifies rows for both the paged list and the view, so the two must keep using the same
 * function.
 */
const keyOf = ({ id }: ShopOfflineOrder) => readText(id);
/**
 * Refunds are tracked by order number, not by the `id` that serves as the row key.
 */
const getOrderNumber = ({ orderNumber }: ShopOfflineOrder) => readText(orderNumber);

/** Payments at the shop's counter. The merchant can refund them here. */
export const ShopOfflineOrders = () => (
  <HideWhileOpeningOrder title="线下订单详情" isOpeningOrder={useOpenRequestedOrder()}>
    <OfflineOrders />
  </HideWhileOpeningOrder>
);

/**
 * Separate from the exported component, so that the list's state and requests belong to the
 * content inside `HideWhileOpeningOrder`.
 */
function OfflineOrders() {
  const navigation = useAppNavigation();
  // The shop's ratio from the route, used for orders that come without one.
  const { profitRatio } = useParams('ShopOfflineOrders');
  const filter = useOrderFilter();
  // One state for two sheets, so they can't both be visible. Picking days from the filter sheet
  // replaces it with the date sheet, and closing that returns to the list.
  const [sheet, setSheet] = useState<'filter' | 'days'>();
  // Stored as a boolean instead of the offset, so scrolling renders the page anew just when the
  // threshold is crossed: 140 is still unscrolled, 141 is scrolled.
  const [isScrolled, setScrolled] = useState(false);
  // Also decides whether the refund sheet is open. It isn't set for an order with an empty number,
  // since the refund is requested by that number.
  const [orderToRefund, setOrderToRefund] = useState<ShopOfflineOrder>();
  const refunds = useRefunds();
  useReportEarlierResults(reportEarlierRefunds);
  const { period: days, keyword, methods, status } = filter;
  // The query holds `keyword`, not `searchText`, so typing alone doesn't change it. The loader
  // reads `wanted` rather than `filter`, which ties each request to the query it was made for.
  const list = usePagedList(
    { days, keyword, methods, status },
    (wanted, page) => {
      // The day limits are worked out at the time of each request. A status without `codes` sends
      // undefined, which leaves the status open.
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

  // With the keyword "123", the input " 123 " refreshes the list, while "124" goes to
  // `filter.search`. This function replaces `filter.search` in both places that show the filters,
  // so they behave alike.
  const search = () => {
    dismissKeyboard();
    // Searching for the same text again loads new payments.
    if (filter.searchText.trim() === filter.keyword) list.refresh();
    else filter.search();
  };

  // The effect below subscribes once, and the event function lets it call the `reload` of the
  // latest render instead of the one from the first.
  const reloadOrders = useEffectEvent(list.reload);
  // A change to `runningRefunds` alone doesn't reload, as the server has nothing new to report
  // yet. `finishedRefunds` is compared by identity, so the store has to replace it rather than
  // change it in place. The function returned by `subscribe` ends the subscription on unmount.
  useEffect(
    () =>
      useRefunds.subscribe(
        (now, before) =>
          (now.finishedRefunds !== before.finishedRefunds || now.unknownOutcomeCount !== before.unknownOutcomeCount) &&
          reloadOrders(),
      ),
    [],
  );

  // Copies the orders, leaving the items of `list` untouched. Cards, totals and the detail page
  // get the copies, so a refund shows up in them before the reload has finished. A ratio of 0 is
  // kept.
  const orders = list.items.map((order) => ({
    ...markIfRefunded(order, refunds),
    profitRatio: order.profitRatio ?? profitRatio,
  }));

  // Shared by the filters in the list header and those in the sheet.
  const pickDays = () => setSheet('days');
  return (
    <Screen scroll={false} header={<ScreenHeader title="线下订单" />}>
      <View style={styles.fill}>
        <PagedListView
          list={{ ...list, items: orders }}
          keyOf={keyOf}
          extraData={refunds}
          keepsScrollPosition={!isScrolled}
          onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > FILTERS_HEIGHT)}
          ListHeaderComponent={
            <View style={styles.head}>
              <OrderFilters filter={{ ...filter, search }} onPickDays={pickDays} />
              {list.phase === 'ready' && (
                <OrderTotals filter={filter} orders={orders} hasMorePages={list.hasNextPage} />
              )}
            </View>
          }
          renderItem={({ item }) => (
            <ShopOfflineOrderCard
              order={item}
              isRefunding={refunds.runningRefunds.includes(getOrderNumber(item))}
              onPress={() => navigation.navigate('ShopOfflineOrderDetail', { order: item })}
              onOpenSchedule={() =>
                navigation.navigate('OrderDividendSchedule', createDividendScheduleParams(item, 'merchant'))
              }
              onRefund={() => getOrderNumber(item) && setOrderToRefund(item)}
            />
          )}
          empty={<EmptyOrders filter={filter} />}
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
      <RefundSheet order={orderToRefund} onClose={() => setOrderToRefund(undefined)} />
    </Screen>
  );
}

/**
 * Shown while the filters above the list are out of sight. It covers the top of the list, so that the list doesn't
 * move.
 */
const FilterBar = ({ filter, onPress }: { filter: OrderFilter; onPress: () => void }) => (
  <View style={styles.bar}>
    <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.fill}>
      {[filter.periodName, filter.methodNames, filter.status.label].join(' · ')}
    </AppText>
    <TextLink icon="filter" label="筛选" onPress={onPress} />
  </View>
);

/**
 * Picks the hint by what most likely emptied the list. A keyword comes first, even if other
 * filters are set as well, and the general message is left for a list without restrictions.
 */
function EmptyOrders({ filter }: { filter: OrderFilter }) {
  if (filter.keyword) return <EmptyState title="未找到包含该关键字的订单" hint="可修改关键字后点搜索或清空" />;
  // Must cover every filter besides the keyword. One that is left out would make a narrowed list
  // claim that the shop has no orders.
  const isNarrowed = filter.period.period !== 'all' || filter.methods.length > 0 || filter.status.key !== 'all';
  if (isNarrowed)
    return <EmptyState title="当前筛选条件下暂无订单" hint="可调整日期、支付方式、订单状态或订单号搜索" />;
  return <EmptyState title="暂无线下订单" hint="使用码牌产生的订单将在此展示" />;
}

/**
 * `bar` is positioned within the surrounding `fill` view, so it lies over the list without taking
 * up space. Its opaque background keeps the rows from showing through.
 */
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
