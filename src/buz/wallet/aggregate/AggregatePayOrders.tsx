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
import { labelOf } from '../../../services/formats/periods';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { mapRowToOrder, totalsOf, type AggregatePayOrder } from '../../../services/wallet/aggregateOrders';
import { ListHead, PartlySummed } from '../../common/ListHead';
import { OrderSearch } from '../../common/OrderSearch';
import { PayOrderCard } from './PayOrderCard';

const CHANNELS = [
  { key: 'all', label: '全部' },
  { key: 'wechat', label: '微信' },
  { key: 'alipay', label: '支付宝' },
] as const;

const STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'paid', label: '已支付' },
  { key: 'pending', label: '处理中' },
  { key: 'refunded', label: '已退款' },
  { key: 'closed', label: '已关闭' },
] as const;

const PERIODS = ['all', 'today', '7days', '30days', '90days'] as const;
const PERIOD_OPTIONS = PERIODS.map((key) => ({ key, label: labelOf(key) }));
const PAGE_SIZE = 20;

const keyOf = ({ id }: AggregateChannelOrder | AggregatePayOrder) => readText(id);

/** What was paid to the shop through WeChat and Alipay, and what of it arrives on the settlement card. */
export function AggregatePayOrders() {
  const navigation = useAppNavigation();
  const [channel, setChannel] = useState<(typeof CHANNELS)[number]['key']>('all');
  const [status, setStatus] = useState<(typeof STATUSES)[number]['key']>('all');
  const [orderKeyword, setOrderKeyword] = useState('');
  const period = usePeriodFilter(PERIODS);
  const list = usePagedList(
    { orderKeyword, period },
    (wanted, page) => {
      const { first: startDate, last: endDate } = wanted.period.daysForServer();
      const query = { orderKeyword: wanted.orderKeyword, startDate, endDate, page, pageSize: PAGE_SIZE };
      return apiService.getBuzAggregateChannelOfflineOrders(query);
    },
    { keyOf, pageSize: PAGE_SIZE, totalMayBePageCount: true },
  );
  // The platform tells these apart only in its answers.
  const orders = list.items
    .map(mapRowToOrder)
    .filter((order) => [order.payChannel, 'all'].includes(channel) && [order.status, 'all'].includes(status));

  const coming = list.phase === 'loading';
  const nothing =
    list.items.length === 0 ? '暂无订单记录' : orderKeyword ? '未找到包含该关键字的订单' : '当前筛选条件下暂无订单';
  const head = (
    <View style={styles.head}>
      <Card style={styles.filters}>
        <OrderSearch
          placeholder="输入订单号或支付单号后点搜索"
          applied={orderKeyword}
          onApply={setOrderKeyword}
          onAgain={list.refresh}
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
      {(coming || orders.length > 0) && <Totals coming={coming} orders={orders} isPart={coming || list.hasNextPage} />}
      <ListHead title="订单记录" count={list.phase === 'ready' ? orders.length : undefined} isPart={list.hasNextPage} />
    </View>
  );

  return (
    <Screen scroll={false} header={<ScreenHeader title="聚合支付订单" fallbackRoute="BuzWallet" />}>
      {list.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          list={{ ...list, items: orders }}
          keyOf={keyOf}
          renderItem={({ item }) => (
            <PayOrderCard
              order={item}
              onPress={() => navigation.navigate('AggregatePayOrderDetail', { order: item })}
            />
          )}
          ListHeaderComponent={head}
          empty={<EmptyState drawingWidth={180} title={nothing} />}
        />
      )}
    </Screen>
  );
}

interface TotalsProps {
  /** The orders are on their way. */
  coming: boolean;
  orders: AggregatePayOrder[];
  /** More of them may come. */
  isPart: boolean;
}

function Totals({ coming, orders, isPart }: TotalsProps) {
  const { channelPaid, coupons, arrived } = totalsOf(orders);
  return (
    <Card style={styles.totals}>
      <Total coming={coming} label="渠道实付合计" value={channelPaid} />
      <Total coming={coming} label="消费券合计" value={coupons} />
      <Total isMain coming={coming} label="渠道本金合计（实际到账）" value={arrived} />
      <Total isMain coming={coming} color="accentText" label="结算卡到账合计" value={arrived} />
      {isPart && <PartlySummed />}
    </Card>
  );
}

interface TotalProps {
  label: string;
  coming: boolean;
  value: number;
  /** The last two are what arrives. */
  isMain?: boolean;
  color?: Color;
}

const Total = ({ label, coming, value, isMain, color }: TotalProps) => (
  <View style={styles.total}>
    <AppText color="textSoft" style={styles.label}>
      {label}
    </AppText>
    <Amount isLoading={coming} size={isMain ? 's' : 'xs'} color={color} value={value} />
  </View>
);

const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.s },
  filters: { gap: space.m },
  totals: { gap: space.m },
  total: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  label: { flex: 1 },
});
