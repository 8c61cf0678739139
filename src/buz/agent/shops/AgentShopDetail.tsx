/*
 * Shows one shop with its orders and rebates for a chosen period. The shop comes from the route,
 * is completed from the region's list if it lacks a region, and is replaced by a sample if the
 * route has none. A pending shop gets a notice and zero totals, and no orders are requested for
 * it. For other shops, `ShopOrders` loads the orders and draws the shop card as part of the list's
 * header. Totals and count wait until the list is complete.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { AgentRegionShop, AgentRegionShopOrder } from '../../../api/account/agent';
import { apiService } from '../../../api/ApiService';
import { omitInvalidData } from '../../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { DateRangeSheet } from '../../../components/layers/DateRangeSheet';
import { Section } from '../../../components/lists/ListRow';
import { PagedListView } from '../../../components/lists/PagedListView';
import { PeriodChips, PickedDays } from '../../../components/lists/PeriodChips';
import { EmptyCard, EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { useScreenData } from '../../../hooks/useScreenData';
import { useWholeList } from '../../../hooks/useWholeList';
import { NEVER_TRUNCATE } from '../../../platform/view/fonts';
import { useParams } from '../../../services/navigation/useParams';
import { ListHeading } from '../../common/ListHeading';
import { StatsRow } from '../../common/StatsRow';
import { calculateStats, isBoundShop, isPendingShop } from './regionShops';
import { ShopSummary } from './ShopSummary';

/** Shown if the page was opened without a `shop` parameter. */
const createSampleShop = (id: Id = '1'): AgentRegionShop => ({
  id,
  name: '慢时光咖啡',
  description: '手冲咖啡与甜点',
  status: 'active',
  region: '贵阳市观山湖区',
  ownerName: '陈建国',
  orderCount: 1280,
  salesAmount: 125680.5,
  rating: 4.8,
  createTime: '2024-01-15',
});

/**
 * Shown for pending shops. It takes precedence over the note for bound shops when both would
 * apply.
 */
const PENDING_NOTE = '数据来自该区域下「待审核」的商家入驻申请，与运营后台商家申请列表一致。';
const BOUND_NOTE = '该店铺已通过入驻识别码与您绑定；即使不在本代理片区，也可在此查看店铺资料与线下订单、返利。';

/** One shop of the agent's region, with its orders and the agent's rebates. */
export function AgentShopDetail() {
  // `shop` is the full object if the opener had one. `shopId` matters only without it, as the id
  // of the sample.
  const { shop: routeShop, shopId } = useParams('AgentShopDetail');
  // The hook returns undefined only if the route has no shop. An undefined `shopId` then triggers
  // the default id '1'.
  const shop = useCompleteShop(routeShop) ?? createSampleShop(shopId);
  // Calculated from the completed shop, so the answer can change when the region's list arrives
  // with another status, and the page then switches its layout.
  const pending = isPendingShop(shop);
  // Built once for both layouts: the orders list takes it into its header, so that it scrolls
  // along with the rows, and the pending page draws it directly.
  const head = (
    <>
      <Card style={styles.shop}>
        <ShopSummary
          shop={shop}
          descriptionLines={2}
          isPending={pending}
          note={pending ? PENDING_NOTE : isBoundShop(shop) ? BOUND_NOTE : undefined}
        />
      </Card>
    </>
  );
  // `sample` is set exactly when the sample shop is shown, so invented figures are marked in the
  // header.
  const header = <ScreenHeader title="店铺详情" sample={!routeShop} fallbackRoute="BuzMainTabs" />;
  // The list does its own scrolling, so the screen's is switched off here. The pending page has no
  // list and leaves the screen's default in place.
  if (!pending) {
    return (
      <Screen scroll={false} header={header}>
        <ShopOrders merchantId={readText(shop.id)} head={head} />
      </Screen>
    );
  }
  // The totals get an empty array rather than undefined. That means "no orders" and yields
  // calculated totals, whereas undefined would mean "not known yet".
  return (
    <Screen header={header}>
      {head}
      <AppText color="info" style={styles.notice}>
        该店铺尚在入驻审核中，审核通过后可查看线下订单与业绩。
      </AppText>
      <OrderTotals isLoading={false} orders={[]} />
      <EmptyCard icon="xbijijilu" title="待审核店铺暂无订单" />
    </Screen>
  );
}

/**
 * Completes a shop that was opened from a ledger entry. Such entries have no region and no owner, so both come from the
 * list of the region's shops.
 */
function useCompleteShop(partialShop?: AgentRegionShop): AgentRegionShop | undefined {
  // Only a region that is strictly undefined marks a shop as incomplete. An empty text or null
  // counts as an answer, and the shop is then used as it came.
  const isPart = partialShop !== undefined && partialShop.region === undefined;
  // A complete or missing shop passes undefined instead of parameters. The id isn't sent to the
  // server: the loader ignores it and fetches the region's list, but another incomplete shop makes
  // for other parameters.
  const shops = useScreenData(isPart ? { id: readText(partialShop.id) } : undefined, async () =>
    omitInvalidData(await apiService.getBuzAgentRegionShops()),
  );
  // Ids are compared as text on both sides. Until the list has arrived, or if the shop isn't in
  // it, nothing is found.
  const listed = readRows(shops.data?.list).find(({ id }) => readText(id) === readText(partialShop?.id));
  // Fields from the list overwrite those of the incomplete shop, and fields that only the latter
  // has are kept. A shop with the name "A" and a listed row with the name "B" and the region "R"
  // give "B" and "R". If nothing was found, spreading undefined adds nothing, so the page can
  // already show what it has.
  return partialShop && { ...partialShop, ...listed };
}

const PERIODS = ['today', 'sundayWeek', 'month', 'quarter', 'year'] as const;

const keyOf = ({ id }: AgentRegionShopOrder) => readText(id);

/**
 * Mounted only for shops that aren't pending, which is what keeps a pending shop from requesting
 * orders.
 */
function ShopOrders({ merchantId, head }: { merchantId: string; head: React.ReactNode }) {
  const period = usePeriodFilter(PERIODS, 'month');
  const [isPickingDates, setPickingDates] = useState(false);
  // Shop and period are both parameters of the list, and the loader reads them from `wanted`
  // rather than from the component, so the days and the shop in a request belong together.
  const orders = useWholeList(
    { merchantId, period },
    (wanted) => {
      const { first: startDate, last: endDate } = wanted.period.daysForServer();
      return apiService.getBuzAgentRegionShopOrders({ merchant_id: wanted.merchantId, startDate, endDate });
    },
    { keyOf, whenRefused: 'none' },
  );
  // `items` may hold just some of the orders while loading. The rows show them at once, but count
  // and totals use them only when `complete` is true.
  const { items, complete } = orders;
  // Has to stay below the hooks: React needs the same hooks in the same order on each render, and
  // an earlier return would skip some. The shop card isn't shown in this case either.
  if (orders.isSignedOut) return <SignedOutState />;
  // The date sheet is a sibling of the list, not part of its header. The custom chip opens it
  // through `isPickingDates`, and `onClose` resets that. If the server refuses the orders, its
  // text appears as the hint of the empty list.
  return (
    <>
      <PagedListView
        inCard
        keepsScrollPosition
        list={orders}
        keyOf={keyOf}
        renderItem={({ item, index }) => <OrderRow order={item} isLast={index === items.length - 1} />}
        ListHeaderComponent={
          <View style={styles.head}>
            {head}
            <Section hasNoCard title="时间周期">
              <PeriodChips
                filter={period}
                labels={{ today: '今天' }}
                customChip={{ label: '自定义', onPress: () => setPickingDates(true) }}
              />
              <PickedDays filter={period} />
            </Section>
            <OrderTotals isLoading={orders.isLoading} orders={complete ? items : undefined} />
            <ListHeading title="订单记录" count={complete ? items.length : undefined} />
          </View>
        }
        skeleton={<ListSkeleton />}
        empty={<EmptyState drawingWidth={160} title="暂无订单记录" hint={orders.refusalText} />}
      />
      <DateRangeSheet
        hasClearButton
        filter={period}
        visible={isPickingDates}
        title="选择日期范围"
        requiresDays
        onClose={() => setPickingDates(false)}
      />
    </>
  );
}

/** `orders` is undefined until all orders have loaded, since totals of only some orders would mislead. */
function OrderTotals({ isLoading, orders }: { isLoading: boolean; orders: AgentRegionShopOrder[] | undefined }) {
  // Undefined orders leave `stats` undefined, and each figure then gets undefined instead of a
  // misleading 0. An empty array is truthy, so it does go through `calculateStats`.
  const stats = orders && calculateStats(orders);
  return (
    <Card>
      <StatsRow
        size="s"
        stats={[
          {
            label: '有效订单',
            value: <Amount unit="" decimals={0} isLoading={isLoading} value={stats?.totalOrders} />,
          },
          { label: '订单金额', value: <Amount abbreviated isLoading={isLoading} value={stats?.totalAmount} /> },
          {
            label: '代理返利',
            value: <Amount abbreviated color="success" isLoading={isLoading} value={stats?.totalRebate} />,
          },
        ]}
      />
    </Card>
  );
}

/**
 * A cancelled order stays in the list with its amounts and is marked by a tag. The order number is
 * never shortened, so number and tag sit in a wrapping row, where the tag moves to the next line
 * if there is no room. The last row has no dividing line.
 */
const OrderRow = ({ order, isLast }: { order: AgentRegionShopOrder; isLast: boolean }) => (
  <View style={[styles.order, !isLast && styles.line]}>
    <View style={styles.row}>
      <View style={styles.words}>
        <View style={styles.number}>
          <AppText strong {...NEVER_TRUNCATE} style={styles.whole}>
            {readText(order.orderNumber)}
          </AppText>
          {order.status === 'cancelled' && <Tag tone="danger" label="已退款" />}
        </View>
        <AppText kind="small" color="textSoft">
          {readText(order.orderTime)}
        </AppText>
      </View>
      <View style={styles.amount}>
        <AppText kind="small" color="textSoft">
          订单金额
        </AppText>
        <Amount abbreviated value={order.orderAmount} />
      </View>
    </View>
    <View style={styles.rebate}>
      <Icon name="commission" size={16} color="textSoft" />
      <AppText kind="small" color="textSoft" style={styles.words}>
        返利金额
      </AppText>
      <Amount abbreviated size="xs" color="success" value={order.rebateAmount} />
    </View>
  </View>
);

/**
 * `words` takes the free width, which pushes the amounts to the right edge. `whole` limits a long
 * order number to the width of its row, so that it breaks there instead of running under the
 * amount.
 */
const styles = StyleSheet.create({
  shop: { gap: space.m },
  notice: { padding: space.l, borderRadius: radius.m, backgroundColor: colors.infoSoft },
  head: { gap: space.l, paddingBottom: space.s },
  order: { gap: space.xs, paddingVertical: space.m, marginHorizontal: space.l },
  line: { borderBottomWidth: 1, borderBottomColor: colors.line },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m },
  words: { flex: 1 },
  number: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  whole: { maxWidth: '100%' },
  amount: { alignItems: 'flex-end' },
  rebate: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
