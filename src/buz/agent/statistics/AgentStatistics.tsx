/*
 * Builds the statistics page from three separate loads: wallet, shops and income entries. Shops
 * and incomes are mapped to the same shape, a time and a value, so that the functions of chartData
 * can compute both the bars and the comparison with the previous period. A failure in one part
 * leaves the others on the page, and a single error card reloads the failed ones together.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { omitInvalidData } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { Amount } from '../../../components/figures/Amount';
import { BarChart, ChartLegend } from '../../../components/figures/BarChart';
import { Icon } from '../../../components/icons/Icon';
import { LoadableText } from '../../../components/page/LoadableText';
import { ErrorCard, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { TabHeader } from '../../../components/page/TabHeader';
import { colors, radius, space } from '../../../components/tokens';
import { useToday } from '../../../hooks/useNow';
import { useScreenData } from '../../../hooks/useScreenData';
import { LABEL_INTERVALS, PeriodChartCard, type ChartPeriod } from '../../common/PeriodChartCard';
import { useAgentWallet } from '../useAgentWallet';
import { formatPercentChange, getCurrentAndPreviousTotals, sumByHourDayOrMonth, type TimedValue } from './chartData';
import { useAgentIncomeEntries } from './useAgentIncomeEntries';

/** Charts of the new shops in the agent's region, and of the agent's income. */
export function AgentStatistics() {
  // Both chart cards share this state, so choosing a period in one switches the other too, along
  // with the income change above them. It also decides how far back the incomes are loaded.
  const [period, setPeriod] = useState<ChartPeriod>('day');
  const wallet = useAgentWallet();
  const today = useToday();
  // The `whenRefused` value has the shape of a normal answer without shops, so the code below
  // needs no special case for it: today and yesterday have equal totals, which is shown as 持平.
  const shops = useScreenData({ today }, async () => omitInvalidData(await apiService.getBuzAgentRegionShops()), {
    whenEmpty: 'failed',
    whenRefused: { list: [] },
  });
  const incomes = useAgentIncomeEntries(period, today);
  const parts = [wallet, shops, incomes];
  // Keeps the order of `parts`. The error card shows the message of the first failed part, but its
  // retry reloads each failed one.
  const failed = parts.filter(({ failure }) => failure);

  // A shop counts as 1 at its creation time, so adding up the values counts the shops. Without
  // data this stays undefined, which the chart treats differently from an empty list.
  const newShopEvents =
    shops.data && readRows(shops.data.list).map(({ createTime }): TimedValue => ({ time: createTime, value: 1 }));
  // The rows come in whole pages and may reach back further than the previous period. The totals
  // filter them by date, but the bars don't.
  const incomeEvents = incomes.data?.rows.map(({ time, amount }): TimedValue => ({ time, value: amount }));
  // The banner compares days, whichever period is chosen for the charts. With 5 new shops today
  // and 4 yesterday, it shows 5 and "↑ 25%".
  const newShops = newShopEvents && getCurrentAndPreviousTotals(newShopEvents, 'day');
  // If the entries may not cover the whole previous period, its total could be too small and the
  // growth too large. The change then stays undefined and appears as a dash.
  const change =
    incomeEvents && incomes.data?.isComparable
      ? formatPercentChange(getCurrentAndPreviousTotals(incomeEvents, period))
      : undefined;
  const chart = { period, onSelect: setPeriod };

  // This return has to come after the hooks above, since React needs the same hooks in the same
  // order on each render, signed in or not.
  if (wallet.isSignedOut) {
    return (
      <Screen header={<TabHeader title="代理商统计" />}>
        <SignedOutState />
      </Screen>
    );
  }
  return (
    <Screen header={<TabHeader title="代理商统计" />}>
      {failed.length > 0 && (
        <ErrorCard
          message={failed[0]!.failure}
          onRetry={() => void Promise.all(failed.map(({ reload }) => reload()))}
        />
      )}
      <Gradient name="newShops" style={styles.shops}>
        <View style={styles.disc}>
          <Icon name="xdianpu" size={24} color="onAccent" />
        </View>
        <View style={styles.words}>
          <AppText color="onAccent">今日新增商家</AppText>
          <LoadableText kind="small" color="onAccent">
            {shops.isLoading ? undefined : `较昨日 ${newShops ? formatNewShopsChange(newShops) : '—'}`}
          </LoadableText>
        </View>
        <Amount size="m" unit="家" color="onAccent" isLoading={shops.isLoading} value={newShops?.current} />
      </Gradient>

      <Card style={styles.earned}>
        <CornerDecoration size={180} overflow={{ right: 40, top: 30 }} color="accentSoft" opacity={1} />
        <View style={styles.line}>
          <Icon name="chart" size={22} />
          <AppText>历史总收益</AppText>
        </View>
        <Amount
          abbreviated
          hasThousandsSeparators
          size="l"
          color="accentText"
          isLoading={wallet.isLoading}
          value={wallet.data && (wallet.data.account?.total_earned_amount ?? 0)}
        />
        <View style={[styles.line, styles.change]}>
          <LoadableText
            kind="title"
            color={!change ? 'textSoft' : change.startsWith('↓') ? 'danger' : 'success'}
            style={styles.words}
          >
            {incomes.isLoading ? undefined : (change ?? '—')}
          </LoadableText>
          <AppText kind="small" color="textSoft">
            较上期
          </AppText>
        </View>
      </Card>

      <PeriodChartCard title="商家增长统计" {...chart}>
        <StatisticsChart
          key={period}
          events={newShopEvents}
          isMissing={!newShopEvents && Boolean(shops.failure)}
          period={period}
          unit="家"
        />
        <ChartLegend label="新增商家数" color="shops" />
        <CumulativeNote />
      </PeriodChartCard>
      <PeriodChartCard title="营业额变化统计" {...chart}>
        <StatisticsChart
          key={period}
          events={incomeEvents}
          isMissing={!incomeEvents && Boolean(incomes.failure)}
          period={period}
          unit="¥"
        />
        <ChartLegend label="营业额" />
        <CumulativeNote />
        {incomes.data?.hasOlderEntries && (
          <AppText kind="small" color="textSoft" center>
            以上仅统计最近 {incomes.data.rows.length} 笔收益
          </AppText>
        )}
      </PeriodChartCard>
    </Screen>
  );
}

/**
 * Explains that each bar is a total over several days, such as everything between 10:00 and 11:00 on any day.
 * Otherwise, users would wonder why the later hours of today already have a bar.
 */
const CumulativeNote = () => (
  <AppText kind="small" color="textSoft" center>
    按时段累计
  </AppText>
);

/**
 * Equal counts are handled first, because formatPercentChange would describe them as "↑ 0%". A
 * rise from 0 to 3 gives "↑ 100%", as there is nothing to divide by.
 */
const formatNewShopsChange = (shops: ReturnType<typeof getCurrentAndPreviousTotals>) =>
  shops.current === shops.previous ? '持平' : formatPercentChange(shops);

interface ChartProps {
  /** Undefined until the data has loaded. */
  events: TimedValue[] | undefined;
  /**
   * True if loading has failed and there are no events to show. Events that are still there after
   * a failed reload keep their bars.
   */
  isMissing: boolean;
  period: ChartPeriod;
  /**
   * Also selects the color of the bars, which should match the legend below the chart.
   */
  unit: '家' | '¥';
}

/**
 * Has three states: a dash after a failure, undefined bars while the events are still loading, and
 * otherwise the full axis, for example 24 bars for a day even if the list is empty. The `key` at
 * both places of use remounts the chart for a new period, so no internal state carries over from
 * the old bars.
 */
const StatisticsChart = ({ events, isMissing, period, unit }: ChartProps) =>
  isMissing ? (
    <View style={styles.missing}>
      <AppText color="textSoft">—</AppText>
    </View>
  ) : (
    <BarChart
      bars={events && sumByHourDayOrMonth(events, period)}
      unit={unit}
      color={unit === '家' ? 'shops' : 'accent'}
      labelEvery={LABEL_INTERVALS[period]}
    />
  );

/**
 * `earned` hides its overflow to clip what the corner decoration draws beyond the card. `missing`
 * has a fixed height, so the card doesn't collapse around a lone dash.
 */
const styles = StyleSheet.create({
  shops: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.l,
    paddingHorizontal: space.xl,
    borderRadius: radius.l,
  },
  disc: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onDarkFaint,
  },
  words: { flex: 1 },
  earned: { gap: space.s, overflow: 'hidden', padding: space.xl },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  change: { marginTop: space.s, paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.line },
  missing: { height: 188, alignItems: 'center', justifyContent: 'center' },
});
