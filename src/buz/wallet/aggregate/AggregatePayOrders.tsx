/*
 * Lists the shop's payment orders page by page, with a search, filters and totals above them.
 * Keyword and period are sent to the server with each page request, while channel and status only
 * select among the rows already loaded. The cards, the count and the totals all use the selected
 * orders, so they agree with each other but cover no more than what has been loaded. Pressing a
 * card passes its complete order to the detail screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { AggregateChannelOrder } from '../../../api/account/shopOrders';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { ChipSelect } from '../../../components/controls/Chip';
import { Amount } from '../../../components/figures/Amount';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space, type Color } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { getPeriodLabel } from '../../../services/formats/periods';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { calculateTotals, mapRowToOrder, type AggregatePayOrder } from '../../../services/wallet/aggregateOrders';
import { ListHeading, PartialSumNote } from '../../common/ListHeading';
import { OrderNumberSearch } from '../../common/OrderNumberSearch';
import { PayOrderCard } from './PayOrderCard';

/**
 * The keys other than 'all' are compared directly with `payChannel`, so they must match the values
 * that `mapRowToOrder` produces.
 */
const CHANNELS = [
  { key: 'all', label: '全部' },
  { key: 'wechat', label: '微信' },
  { key: 'alipay', label: '支付宝' },
] as const;

/**
 * Compared directly with the order's `status`. 'all' is no status but the choice that lets every
 * order through.
 */
const STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'paid', label: '已支付' },
  { key: 'pending', label: '处理中' },
  { key: 'refunded', label: '已退款' },
  { key: 'closed', label: '已关闭' },
] as const;

/**
 * The periods offered here, in the order of the chips. The same list limits `usePeriodFilter`.
 */
const PERIODS = ['all', 'today', '7days', '30days', '90days'] as const;
const PERIOD_OPTIONS = PERIODS.map((key) => ({ key, label: getPeriodLabel(key) }));
/**
 * Used both in the request and by `usePagedList`. The two must agree, or the hook would misjudge
 * how many rows a full page has.
 */
const PAGE_SIZE = 20;

/**
 * Takes both kinds of row because `usePagedList` identifies the server's rows and `PagedListView`
 * the mapped orders. Both have the same id.
 */
const keyOf = ({ id }: AggregateChannelOrder | AggregatePayOrder) => readText(id);

/** The shop's WeChat and Alipay payments, and how much of them arrives on the settlement card. */
export function AggregatePayOrders() {
  const navigation = useAppNavigation();
  // Not part of the filter given to `usePagedList`, so choosing another channel or status needs no
  // new request. With 20 rows loaded, 5 of them WeChat, choosing 'wechat' leaves 5 cards until
  // more pages are loaded.
  const [channel, setChannel] = useState<(typeof CHANNELS)[number]['key']>('all');
  const [status, setStatus] = useState<(typeof STATUSES)[number]['key']>('all');
  // The keyword that has been applied, not the text being typed: it is set by `onApply`.
  const [orderKeyword, setOrderKeyword] = useState('');
  const period = usePeriodFilter(PERIODS);
  const list = usePagedList(
    { orderKeyword, period },
    (wanted, page) => {
      // Reads the filter from `wanted` rather than from the state outside, so the request matches
      // the filter for which the hook asks for this page.
      const { first: startDate, last: endDate } = wanted.period.daysForServer();
      const query = { orderKeyword: wanted.orderKeyword, startDate, endDate, page, pageSize: PAGE_SIZE };
      return apiService.getBuzAggregateChannelOfflineOrders(query);
    },
    { keyOf, pageSize: PAGE_SIZE, totalMayBePageCount: true },
  );
  // The server can't filter by channel or status, so the phone does.
  const orders = list.items
    .map(mapRowToOrder)
    .filter((order) => [order.payChannel, 'all'].includes(channel) && [order.status, 'all'].includes(status));

  // While the first load runs, the totals are drawn in their loading form. Afterwards they
  // disappear if no order passes the filters.
  const isLoading = list.phase === 'loading';
  const emptyTitle =
    list.items.length === 0 ? '暂无订单记录' : orderKeyword ? '未找到包含该关键字的订单' : '当前筛选条件下暂无订单';
  // Passed to the list as its header, so the filters scroll with the orders and remain in place
  // when no order matches. The count is left out until the list is ready, and it is marked as
  // partial while there are further pages.
  const head = (
    <View style={styles.head}>
      <Card style={styles.filters}>
        <OrderNumberSearch
          placeholder="输入订单号或支付单号后点搜索"
          appliedKeyword={orderKeyword}
          onApply={setOrderKeyword}
          onReload={list.refresh}
        />
        <ChipSelect label="渠道" options={CHANNELS} selectedKey={channel} onSelect={setChannel} />
        <ChipSelect label="状态" options={STATUSES} selectedKey={status} onSelect={setStatus} />
        <ChipSelect
          label="时间"
          options={PERIOD_OPTIONS}
          selectedKey={PERIODS.find((key) => key === period.period) ?? 'all'}
          onSelect={period.choosePeriod}
        />
      </Card>
      {(isLoading || orders.length > 0) && (
        <OrderTotals isLoading={isLoading} orders={orders} isPartial={isLoading || list.hasNextPage} />
      )}
      <ListHeading
        title="订单记录"
        count={list.phase === 'ready' ? orders.length : undefined}
        isPartial={list.hasNextPage}
      />
    </View>
  );

  // The paged list does the scrolling, so that of `Screen` is turned off. `items` is replaced by
  // the selected orders, but the paging state still comes from the complete list, so further pages
  // load according to the server's rows and not the filtered ones.
  return (
    <Screen scroll={false} header={<ScreenHeader title="聚合支付订单" fallbackRoute="BuzWallet" />}>
      {list.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          keepsScrollPosition
          list={{ ...list, items: orders }}
          keyOf={keyOf}
          renderItem={({ item }) => (
            <PayOrderCard
              order={item}
              onPress={() => navigation.navigate('AggregatePayOrderDetail', { order: item })}
            />
          )}
          ListHeaderComponent={head}
          empty={<EmptyState drawingWidth={180} title={emptyTitle} />}
        />
      )}
    </Screen>
  );
}

interface TotalsProps {
  isLoading: boolean;
  orders: AggregatePayOrder[];
  /** Whether more orders can be loaded, so that the totals are incomplete. */
  isPartial: boolean;
}

function OrderTotals({ isLoading, orders, isPartial }: TotalsProps) {
  // Adds up only the orders it was given. If 45 orders exist and 20 are loaded, the sums cover at
  // most those 20, and the note says they are partial. `arrived` appears in two rows, as the
  // channel principal and as the amount on the settlement card.
  const { channelPaid, coupons, arrived } = calculateTotals(orders);
  return (
    <Card style={styles.totals}>
      <TotalRow isLoading={isLoading} label="渠道实付合计" value={channelPaid} />
      <TotalRow isLoading={isLoading} label="消费券合计" value={coupons} />
      <TotalRow isMain isLoading={isLoading} label="渠道本金合计（实际到账）" value={arrived} />
      <TotalRow isMain isLoading={isLoading} color="accentText" label="结算卡到账合计" value={arrived} />
      {isPartial && <PartialSumNote />}
    </Card>
  );
}

interface TotalProps {
  label: string;
  isLoading: boolean;
  /**
   * Must be a number even while loading; `isLoading` tells `Amount` not to present it as final.
   */
  value: number;
  /** Makes the amount larger. Set for the amounts that arrive on the settlement card. */
  isMain?: boolean;
  color?: Color;
}

const TotalRow = ({ label, isLoading, value, isMain, color }: TotalProps) => (
  <View style={styles.total}>
    <AppText color="textSoft" style={styles.label}>
      {label}
    </AppText>
    <Amount isLoading={isLoading} size={isMain ? 's' : 'xs'} color={color} value={value} />
  </View>
);

/**
 * `flex: 1` on the label takes up the free width of a row and so pushes the amount to the right.
 */
const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.s },
  filters: { gap: space.m },
  totals: { gap: space.m },
  total: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  label: { flex: 1 },
});
