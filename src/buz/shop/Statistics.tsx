/*
 * Shows today's counter payments, a link to the orders and a chart for a period the merchant can
 * choose. Every choice of period makes another request, and its answer feeds both the figures at
 * the top and the chart. The figures fall back on the last answer of the same day, whereas the
 * chart uses the current answer alone, since bars of another period would be wrong under the new
 * heading. Values from the server pass through `readNumber`, `readText` and `readRows` before they
 * are drawn.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ShopOrderStats } from '../../api/account/shopOrders';
import { apiService } from '../../api/ApiService';
import { omitInvalidData } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { BarChart, ChartLegend } from '../../components/figures/BarChart';
import { Icon } from '../../components/icons/Icon';
import { Section } from '../../components/lists/ListRow';
import { ErrorCard, SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { TabHeader } from '../../components/page/TabHeader';
import { space } from '../../components/tokens';
import { useTodayInChina } from '../../hooks/useNow';
import { useScreenData } from '../../hooks/useScreenData';
import { useUserScopedState } from '../../hooks/useUserScopedState';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { DarkCard } from '../common/DarkCard';
import { LABEL_INTERVALS, PeriodChartCard, type ChartPeriod } from '../common/PeriodChartCard';
import { formatChangeFromYesterday } from './formatChangeFromYesterday';

/** Payments at the shop's counter: today's amount compared with yesterday's, and a chart of the orders. */
export function Statistics() {
  const navigation = useAppNavigation();
  const [period, setPeriod] = useState<ChartPeriod>('day');
  const day = useTodayInChina();
  // Period and day together describe what is wanted, though only the period is sent.
  const { data, failure, isSignedOut, reload } = useScreenData(
    { period, day },
    async (wanted) => omitInvalidData(await apiService.getBuzOfflineOrdersStats(wanted.period)),
    { whenEmpty: { today: { orderAmount: 0, orderCount: 0 }, yesterday: { orderAmount: 0 }, chart: [] } },
  );
  // Each response contains today's numbers, whatever the period. They stay visible while another chart is loading.
  const [latestStats, setLatestStats] = useUserScopedState<{ day: string; stats?: ShopOrderStats }>({ day });
  // Setting state while rendering is allowed in React as long as it comes to an end. Here the
  // identity check ends it: on the next pass `data` is the stored object, and nothing is set
  // again.
  if (data && data !== latestStats.stats) setLatestStats(() => ({ day, stats: data }));
  // After a change of period `data` is missing for a while, and the stored numbers fill in. After
  // midnight in China the stored day no longer matches, so yesterday's takings are not shown as
  // today's. The final `{}` lets the destructuring yield undefined.
  const { today, yesterday } = data ?? (latestStats.day === day ? latestStats.stats : undefined) ?? {};
  const isLoading = !today && !failure;
  // Undefined means that today's numbers are not known, 0 that they came without a readable
  // amount. The texts below depend on this difference.
  const amountToday = today && (readNumber(today.orderAmount) ?? 0);

  // This return has to stay below all the hooks, since React needs them to run in the same order
  // on every render.
  if (isSignedOut) {
    return (
      <Screen header={<TabHeader title="数据统计" />}>
        <SignedOutState />
      </Screen>
    );
  }
  // An error is added above the figures and does not replace them. While loading, the comparison
  // is a single space, which keeps its line in place; after a failure without stored numbers it is
  // a dash. The `key` on the chart creates it anew for each period, so nothing it remembers about
  // the old bars carries over.
  return (
    <Screen header={<TabHeader title="数据统计" />}>
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      <DarkCard style={styles.takings}>
        <AppText color="onInkSoft">线下今日盈利</AppText>
        <Amount hasThousandsSeparators maxDigits={6} size="l" color="onInk" isLoading={isLoading} value={amountToday} />
        <AppText strong color="toastWarm">
          {isLoading
            ? ' '
            : amountToday === undefined
              ? '较昨日 —'
              : formatChangeFromYesterday(amountToday, readNumber(yesterday?.orderAmount) ?? 0)}
        </AppText>
      </DarkCard>

      <Section hasNoCard title="订单统计">
        <Touchable
          accessibilityLabel="线下订单"
          pressEffect="shrink"
          onPress={() => navigation.navigate('ShopOfflineOrders')}
        >
          <Card style={styles.orders}>
            <View style={styles.words}>
              <AppText strong>线下订单</AppText>
              <AppText kind="small" color="textSoft">
                今日 · 不含退款
              </AppText>
            </View>
            <View style={styles.sums}>
              <Amount size="m" unit="笔" isLoading={isLoading} value={today && (readNumber(today.orderCount) ?? 0)} />
              <Amount hasThousandsSeparators size="xs" color="textSoft" isLoading={isLoading} value={amountToday} />
            </View>
            <Icon name="xyoujiantou" size={18} color="textFaint" />
          </Card>
        </Touchable>
      </Section>

      <PeriodChartCard title="订单量统计" period={period} onSelect={setPeriod}>
        <OrderChart
          key={period}
          chart={data && readRows(data.chart)}
          isMissing={!data && failure !== undefined}
          every={LABEL_INTERVALS[period]}
        />
        <ChartLegend label="订单量" />
      </PeriodChartCard>
    </Screen>
  );
}

interface OrderChartProps {
  /** Undefined while loading. */
  chart: ShopOrderStats['chart'] | undefined;
  /**
   * True when loading failed and there is nothing to draw, as opposed to a chart that is still on
   * its way.
   */
  isMissing: boolean;
  /**
   * Handed to the bar chart as `labelEvery`; it depends on the period.
   */
  every: number;
}

function OrderChart({ chart, isMissing, every }: OrderChartProps) {
  // Stays undefined while loading. A bar whose value cannot be read is kept with height 0, so the
  // labels remain complete.
  const bars = chart?.map(({ label, value }) => ({ label: readText(label), value: readNumber(value) ?? 0 }));
  // Undefined bars pass this test as well, because `undefined !== 0`, so BarChart also stands for
  // the loading state. Only an empty list or a failure goes on to the text.
  if (!isMissing && bars?.length !== 0) return <BarChart bars={bars} unit="笔" labelEvery={every} />;
  return (
    <View style={styles.none}>
      <AppText color="textSoft">{isMissing ? '—' : '暂无订单数据'}</AppText>
    </View>
  );
}

/**
 * The fixed height of `none` keeps the card from collapsing to a single line of text when there
 * are no bars.
 */
const styles = StyleSheet.create({
  takings: { gap: space.xs, paddingVertical: space.xl },
  section: { gap: space.s, marginTop: space.m },
  orders: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
  sums: { alignItems: 'flex-end' },
  none: { height: 188, alignItems: 'center', justifyContent: 'center' },
});
