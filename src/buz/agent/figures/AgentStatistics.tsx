/*
 * Shows an agent's growth from three independent loads: the wallet for the all-time income, the
 * region's shops and the ledger's incomes. Shops and incomes are both turned into events with a
 * time and a value, which `totalsOf` compares between periods and `barsOf` spreads over the
 * charts. The chosen period is shared by both charts and also decides how far back incomes are
 * loaded, while the card of new shops keeps to today and yesterday. A failure of one part leaves
 * the others on screen.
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
import { LABEL_EVERY, PeriodChart, type ChartPeriod } from '../../common/PeriodChart';
import { useAgentWallet } from '../useAgentData';
import { barsOf, changeText, totalsOf, type Event } from './figures';
import { useIncomes } from './useIncomes';

/** How the region grows, and what it brings. */
export function AgentStatistics() {
  const [period, setPeriod] = useState<ChartPeriod>('day');
  const wallet = useAgentWallet();
  // The day is part of what shops and incomes are loaded for, so figures about "today" are tied to
  // the current date.
  const today = useToday();
  // A refusal counts as a region without shops: it gives zeros and empty bars instead of an error
  // card.
  const shops = useScreenData({ today }, async () => omitInvalidData(await apiService.getBuzAgentRegionShops()), {
    whenEmpty: 'failed',
    whenRefused: { list: [] },
  });
  const incomes = useIncomes(period, today);
  const parts = [wallet, shops, incomes];
  // The card shows the first message only, but its retry reloads all the failed parts at once and
  // leaves the others alone.
  const failed = parts.filter(({ failure }) => failure);

  // With a value of 1 for each shop, adding up values counts shops. It stays undefined until the
  // list is there, which the chart must be able to tell from an empty list.
  const joined =
    shops.data && readRows(shops.data.list).map(({ createTime }): Event => ({ time: createTime, value: 1 }));
  // Amounts go on as they came: `figures` reads them as numbers and drops their sign.
  const earned = incomes.data?.rows.map(({ time, amount }): Event => ({ time, value: amount }));
  // By day whatever period is chosen, as the card speaks of today and yesterday.
  const newShops = joined && totalsOf(joined, 'day');
  // Only compared if the loaded rows cover the whole former period; with some of it missing, its
  // total would be too low and the rise too high. For example, 1250 after 1000 gives "↑ 25%", and
  // 900 after 1000 gives "↓ 10%".
  const change = earned && incomes.data?.isComparable ? changeText(totalsOf(earned, period)) : undefined;
  const chart = { period, onChoose: setPeriod };

  // Has to stay below the hooks, which must run in the same order on each render.
  if (wallet.isSignedOut) {
    return (
      <Screen header={<TabHeader title="代理商统计" />}>
        <SignedOutState />
      </Screen>
    );
  }
  // The colour of the income change depends on the arrow that `changeText` puts first, so a change
  // to that format must be made here too. Each `Chart` has the period as its key and is thus
  // mounted anew when the period changes, keeping no state from the former one.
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
            {shops.isLoading ? undefined : `较昨日 ${newShops ? shopsChange(newShops) : '—'}`}
          </LoadableText>
        </View>
        <Amount size="m" unit="家" color="onAccent" isLoading={shops.isLoading} value={newShops?.present} />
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
            {incomes.coming ? undefined : (change ?? '—')}
          </LoadableText>
          <AppText kind="small" color="textSoft">
            较上期
          </AppText>
        </View>
      </Card>

      <PeriodChart title="商家增长统计" {...chart}>
        <Chart key={period} events={joined} isMissing={!joined && Boolean(shops.failure)} period={period} unit="家" />
        <ChartLegend label="新增商家数" color="shops" />
        <Folded />
      </PeriodChart>
      <PeriodChart title="营业额变化统计" {...chart}>
        <Chart key={period} events={earned} isMissing={!earned && Boolean(incomes.failure)} period={period} unit="¥" />
        <ChartLegend label="营业额" />
        <Folded />
        {incomes.data?.isPart && (
          <AppText kind="small" color="textSoft" center>
            以上仅统计最近 {incomes.data.rows.length} 笔收益
          </AppText>
        )}
      </PeriodChart>
    </Screen>
  );
}

/** Otherwise bars that haven't come yet today would puzzle: see `barsOf`. */
const Folded = () => (
  <AppText kind="small" color="textSoft" center>
    按时段累计
  </AppText>
);

/**
 * Equal counts are caught first, as `changeText` would give "↑ 0%" for them. Three shops after two
 * give "↑ 50%", and two after none give "↑ 100%".
 */
const shopsChange = (shops: ReturnType<typeof totalsOf>) =>
  shops.present === shops.former ? '持平' : changeText(shops);

interface ChartProps {
  /** Nothing while they are on their way. */
  events: Event[] | undefined;
  /**
   * Set only if loading failed with nothing to show. Events from an earlier load stay on the chart
   * even if a later one fails.
   */
  isMissing: boolean;
  /**
   * Decides the number of bars, 24, 30 or 12, as well as how many of them are labelled.
   */
  period: ChartPeriod;
  /**
   * Also picks the colour of the bars, which has to match the legend below the chart.
   */
  unit: '家' | '¥';
}

/**
 * Undefined events are passed on as undefined bars, not as empty ones. An event of 20 January at
 * 14:30 lands in the bar "14:00" by day, "20日" by month and "1月" by year.
 */
const Chart = ({ events, isMissing, period, unit }: ChartProps) =>
  isMissing ? (
    <View style={styles.missing}>
      <AppText color="textSoft">—</AppText>
    </View>
  ) : (
    <BarChart
      bars={events && barsOf(events, period)}
      unit={unit}
      color={unit === '家' ? 'shops' : 'accent'}
      labelEvery={LABEL_EVERY[period]}
    />
  );

/**
 * `earned` hides its overflow because the corner decoration reaches past the card's edges.
 * `missing` has a fixed height, so that the dash doesn't let the chart's card collapse.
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
