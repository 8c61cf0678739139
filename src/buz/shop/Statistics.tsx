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
import { InkCard } from '../common/InkCard';
import { LABEL_EVERY, PeriodChart, type ChartPeriod } from '../common/PeriodChart';
import { compareWithYesterday } from './compareWithYesterday';

/** What the shop has taken at its counter: today against yesterday, and how many came. */
export function Statistics() {
  const navigation = useAppNavigation();
  const [period, setPeriod] = useState<ChartPeriod>('day');
  const day = useTodayInChina();
  const { data, failure, isSignedOut, reload } = useScreenData(
    { period, day },
    async (wanted) => omitInvalidData(await apiService.getBuzOfflineOrdersStats(wanted.period)),
    { whenEmpty: { today: { orderAmount: 0, orderCount: 0 }, yesterday: { orderAmount: 0 }, chart: [] } },
  );
  // Each answer tells today's figures, whatever the period: they stay while another chart is on its way.
  const [newest, setNewest] = useUserScopedState<{ day: string; stats?: ShopOrderStats }>({ day });
  if (data && data !== newest.stats) setNewest(() => ({ day, stats: data }));
  const { today, yesterday } = data ?? (newest.day === day ? newest.stats : undefined) ?? {};
  const coming = !today && !failure;
  const taken = today && (readNumber(today.orderAmount) ?? 0);

  if (isSignedOut) {
    return (
      <Screen header={<TabHeader title="数据统计" />}>
        <SignedOutState />
      </Screen>
    );
  }
  return (
    <Screen header={<TabHeader title="数据统计" />}>
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      <InkCard style={styles.takings}>
        <AppText color="onInkSoft">线下今日盈利</AppText>
        <Amount hasThousandsSeparators maxDigits={6} size="l" color="onInk" isLoading={coming} value={taken} />
        <AppText strong color="toastWarm">
          {coming
            ? ' '
            : taken === undefined
              ? '较昨日 —'
              : compareWithYesterday(taken, readNumber(yesterday?.orderAmount) ?? 0)}
        </AppText>
      </InkCard>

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
              <Amount size="m" unit="笔" isLoading={coming} value={today && (readNumber(today.orderCount) ?? 0)} />
              <Amount hasThousandsSeparators size="xs" color="textSoft" isLoading={coming} value={taken} />
            </View>
            <Icon name="xyoujiantou" size={18} color="textFaint" />
          </Card>
        </Touchable>
      </Section>

      <PeriodChart title="订单量统计" period={period} onChoose={setPeriod}>
        <Orders
          key={period}
          chart={data && readRows(data.chart)}
          isMissing={!data && failure !== undefined}
          every={LABEL_EVERY[period]}
        />
        <ChartLegend label="订单量" />
      </PeriodChart>
    </Screen>
  );
}

interface OrdersProps {
  /** Nothing while it is on its way. */
  chart: ShopOrderStats['chart'] | undefined;
  isMissing: boolean;
  every: number;
}

function Orders({ chart, isMissing, every }: OrdersProps) {
  const bars = chart?.map(({ label, value }) => ({ label: readText(label), value: readNumber(value) ?? 0 }));
  if (!isMissing && bars?.length !== 0) return <BarChart bars={bars} unit="笔" labelEvery={every} />;
  return (
    <View style={styles.none}>
      <AppText color="textSoft">{isMissing ? '—' : '暂无订单数据'}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  takings: { gap: space.xs, paddingVertical: space.xl },
  section: { gap: space.s, marginTop: space.m },
  orders: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
  sums: { alignItems: 'flex-end' },
  none: { height: 188, alignItems: 'center', justifyContent: 'center' },
});
