/*
 * Shows the sample promotions as cards that can be narrowed by status. The chosen tab is the
 * page's own state: a render filters SAMPLE_PROMOTIONS by it, and choosing another filter comes
 * back through onSelectFilter to setTab. A card gets its wording and tag tone from the lookups in
 * orders.ts and leaves the figures to the two results boxes. Pressing a card hands the whole order
 * object, not just its id, to the detail route.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { Grid } from '../../../components/lists/Grid';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { NEVER_TRUNCATE } from '../../../platform/view/fonts';
import type { PromotionOrder } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { SampleDataPage } from '../SampleDataPage';
import { getAudienceLabel, hasResults, SAMPLE_PROMOTIONS, STATUSES } from './orders';
import { ActualResults, EstimatedResults } from './PromotionResults';

/**
 * The keys must equal the status values of the orders, because the chosen key is compared with
 * them directly. Building the tabs from STATUSES gives a new status its tab without a change here,
 * in the order in which the statuses are declared.
 */
const TABS = [{ key: 'all', label: '全部' }, ...Object.entries(STATUSES).map(([key, { label }]) => ({ key, label }))];

/** The shop's paid promotions and their results. */
export function PromotionOrders() {
  const { navigate } = useAppNavigation();
  const [tab, setTab] = useState('all');
  // 'all' is no status, so it needs its own test to let everything through. With the sample data,
  // 'completed' leaves orders 3 and 4, while 'cancelled' leaves none and brings up the empty
  // state.
  const orders = SAMPLE_PROMOTIONS.filter(({ status }) => tab === 'all' || status === tab);
  return (
    <SampleDataPage title="推广曝光订单" filters={TABS} selectedFilter={tab} onSelectFilter={setTab}>
      {orders.length === 0 && <EmptyState title="暂无订单" />}
      {orders.map((order) => (
        <OrderCard key={order.id} order={order} onPress={() => navigate('PromotionOrderDetail', { order })} />
      ))}
    </SampleDataPage>
  );
}

/**
 * Which boxes appear depends on the order: the estimate is unconditional, the actual figures need
 * a running or completed status, and the period needs both of its ends. Sample order 2 is pending,
 * so it shows its estimate and its period but no actual results.
 */
function OrderCard({ order, onPress }: { order: PromotionOrder; onPress: () => void }) {
  const { orderNumber, status, createdAt, budget, duration, startTime, endTime } = order;
  // The status must be a key of STATUSES. The "!" only quiets the type checker, and destructuring
  // undefined would throw while rendering.
  const { label, tone } = STATUSES[status]!;
  const { isNarrow } = useScreenSize();
  return (
    <Touchable pressEffect="shrink" onPress={onPress}>
      <Card style={styles.card}>
        <View style={styles.line}>
          <View style={styles.fill}>
            <AppText kind="title" {...NEVER_TRUNCATE}>
              {orderNumber}
            </AppText>
            <AppText kind="small" color="textSoft">
              {createdAt}
            </AppText>
          </View>
          <Tag label={label} tone={tone} />
        </View>
        <Grid columns={3} gap="s">
          <Fact name="投放预算">
            <Amount size={isNarrow ? 's' : 'm'} decimals="shortest" value={budget} />
          </Fact>
          <Fact name="推广时长">
            <AppText kind="title">{duration}天</AppText>
          </Fact>
          <Fact name="目标人群">
            <AppText kind="title" numberOfLines={2}>
              {getAudienceLabel(order)}
            </AppText>
          </Fact>
        </Grid>
        <EstimatedResults order={order} />
        {hasResults(order) && <ActualResults order={order} />}
        {startTime && endTime && (
          <View style={styles.time}>
            <Icon name="xrili" size={16} color="textSoft" />
            <AppText kind="small" color="textSoft" style={styles.fill}>
              {startTime} - {endTime}
            </AppText>
          </View>
        )}
      </Card>
    </Touchable>
  );
}

const Fact = ({ name, children }: { name: string; children: React.ReactNode }) => (
  <View style={styles.fact}>
    <AppText kind="small" color="textSoft">
      {name}
    </AppText>
    {children}
  </View>
);

/**
 * The style "fill" serves two rows: it pushes the status tag to the far edge, and it lets a long
 * period wrap beside its icon.
 */
const styles = StyleSheet.create({
  card: { gap: space.m },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: space.m },
  fill: { flex: 1 },
  fact: { flexGrow: 1, justifyContent: 'space-between' },
  time: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
