/*
 * Puts the balance, a period filter and a paged list of entries on one screen. The chips and the
 * date sheet change the same filter object, and the list takes that object as its input. The
 * number of entries and the totals come from the extra fields of the list's answer, so they belong
 * to the chosen period. The balance comes from its own hook and doesn't depend on the period.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DiamondLedgerEntry } from '../../api/account/membership';
import { apiService } from '../../api/ApiService';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { NumberText } from '../../components/base/NumberText';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { DateRangeSheet } from '../../components/layers/DateRangeSheet';
import { PagedListView } from '../../components/lists/PagedListView';
import { PeriodChips } from '../../components/lists/PeriodChips';
import { TotalsCard } from '../../components/lists/TotalsCard';
import { TransactionRow } from '../../components/lists/TransactionRow';
import { EmptyState, SignedOutState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ListSkeleton, NumberSkeleton } from '../../components/page/Skeleton';
import { gradients, radius, space } from '../../components/tokens';
import { usePagedList } from '../../hooks/usePagedList';
import { usePeriodFilter } from '../../hooks/usePeriodFilter';
import { getLastDays } from '../../services/formats/calendar';
import { formatDateRange } from '../../services/formats/periods';
import { formatCount } from './formatCount';
import { formatLedgerTime } from './formatLedgerTime';
import { useDiamondBalance } from './useDiamondBalance';

/**
 * `stats` can be null, and `LedgerTotals` accepts undefined as well, for the time before the list
 * has any extra fields.
 */
interface LedgerStats {
  stats: { income_total: number; expense_total: number; net_total: number } | null;
}

const LEDGER_QUICK_PRESETS = ['all', '7days', '30days', 'month'] as const;

/**
 * Shared by the paging hook and the list view, so that both identify an entry by the same text.
 */
const keyOf = ({ id }: DiamondLedgerEntry) => readText(id);

/** A space keeps the height of the line while its text is loading. */
const EMPTY_LINE = '\u00a0';

/** Lists how the user has earned and spent diamonds (loyalty points). */
export function DiamondLedger() {
  // A null balance without a failure means that it is still loading, and a skeleton shows. After a
  // failure, null goes to `formatCount` instead, so the skeleton doesn't stay forever.
  const { balance, failure } = useDiamondBalance();
  const period = usePeriodFilter(LEDGER_QUICK_PRESETS);
  // Both the filter icon and the custom chip open the sheet through this state.
  const [choosingDays, setChoosingDays] = useState(false);
  const ledger = usePagedList(
    period,
    ({ daysForServer }, page) => {
      // Read when a page is requested, not when the screen renders.
      const { first, last } = daysForServer();
      return apiService.getMemberDiamondLedger({ page, date_from: first, date_to: last });
    },
    { keyOf, whenRefused: 'none' },
  );
  const isLoading = ledger.phase === 'loading';
  // No items mean "no entries" only in the phase 'ready'. In the other phases, the line below must
  // not claim a count of 0.
  const isEmpty = ledger.phase === 'ready' && ledger.items.length === 0;
  // False while loading, then a text such as "12 条". A total that can't be read gives "— 条".
  const count = !isLoading && `${isEmpty ? 0 : (readNumber(ledger.extraFields?.total) ?? '—')} 条`;
  const days = formatDateRange(period.days());
  // For 'all', only the count shows, as in "共 12 条". While that loads, `range` is false and the
  // hint falls back to `EMPTY_LINE`. For other periods, the dates show at once, because the filter
  // drops only the missing count, and " · 12 条" joins them later.
  const range = period.period === 'all' ? count && `共 ${count}` : [days, count].filter(Boolean).join(' · ');

  // An element, not a component defined in here: a new component function in each render would
  // make React mount the head again each time.
  const head = (
    <View style={styles.head}>
      <Gradient colors={[...gradients.diamonds]} style={styles.balance}>
        <CornerDecoration size={200} opacity={0.25} />
        <View style={styles.label}>
          <Icon name="xzuanshi" size={24} color="onGold" strokeWidth={2} />
          <AppText strong color="onGold">
            当前钻石
          </AppText>
        </View>
        {balance === null && !failure ? (
          <NumberSkeleton size="l" color="onGold" />
        ) : (
          <NumberText size="l" color="onGold">
            {formatCount(balance)}
          </NumberText>
        )}
      </Gradient>
      <View style={styles.range}>
        <View style={styles.title}>
          <AppText kind="title" accessibilityRole="header">
            时间范围
          </AppText>
          <IconButton name="filter" size={22} label="选择时间范围" onPress={() => setChoosingDays(true)} />
        </View>
        <PeriodChips filter={period} customChip={{ label: '自定义', onPress: () => setChoosingDays(true) }} />
        <AppText kind="small" color="textSoft" style={styles.hint}>
          {range || EMPTY_LINE}
        </AppText>
      </View>
      <LedgerTotals isLoading={isLoading} stats={ledger.extraFields?.stats} />
    </View>
  );

  // The signed-out state replaces the whole list together with its head, so neither the balance
  // nor the totals remain on the screen.
  return (
    <Screen scroll={false} header={<ScreenHeader title="钻石明细" />}>
      {ledger.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          inCard
          keepsScrollPosition
          list={ledger}
          keyOf={keyOf}
          ListHeaderComponent={head}
          renderItem={({ item, index }) => (
            <TransactionRow
              currency="diamonds"
              title={readText(item.title)}
              amount={item.amount}
              time={formatLedgerTime(item.created_at)}
              balance={readNumber(item.balance_after) === null ? undefined : `余 ${item.balance_after}`}
              isLast={index === ledger.items.length - 1}
            />
          )}
          skeleton={<ListSkeleton />}
          empty={
            <EmptyState drawingWidth={180} title="暂无明细记录" hint="签到、兑换、抽奖等产生的钻石变动会显示在这里" />
          }
        />
      )}
      <DateRangeSheet
        filter={period}
        visible={choosingDays}
        initialRange={getLastDays(7)}
        onClose={() => setChoosingDays(false)}
      />
    </Screen>
  );
}

function LedgerTotals({ isLoading, stats }: { isLoading: boolean; stats: LedgerStats['stats'] | undefined }) {
  // Shown as a negative number below: 30 becomes -30. The `&&` there passes null on unchanged, and
  // keeps 0 from becoming -0.
  const expense = readNumber(stats?.expense_total);
  // The sign picks the colour: 50 gets 'success' and -20 gets 'accentText'. Both 0 and null get
  // 'textFaint', because `!net` is true for either.
  const net = readNumber(stats?.net_total);
  return (
    <TotalsCard
      isWholeNumber
      title="本范围统计"
      isLoading={isLoading}
      totals={[
        { label: '获得', value: stats?.income_total, color: 'success' },
        { label: '支出', value: expense && -expense, color: 'accentText' },
        { label: '净变动', value: net, color: !net ? 'textFaint' : net > 0 ? 'success' : 'accentText' },
      ]}
    />
  );
}

/**
 * The hidden overflow in `balance` cuts the decoration off at the rounded corners. The tabular
 * digits in `hint` are equally wide, so the text moves less when its numbers change.
 */
const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.l },
  balance: { overflow: 'hidden', gap: space.s, padding: space.xl, borderRadius: radius.l },
  label: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  range: { gap: space.s },
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginRight: -11 },
  hint: { fontVariant: ['tabular-nums'] },
});
