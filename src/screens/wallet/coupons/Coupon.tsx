/*
 * Shows the coupon balance, notices and links above a ledger of coupon records that can be
 * filtered. The chosen type is part of the ledger query, whereas the period is applied on the
 * device to the items already loaded. Both filters end in `records`, which feeds the rows and the
 * totals alike, so the two can't disagree. The chips in the list header and the sheet for the
 * dates work on the same `period` and `type` state. Account, debt and ledger load separately, and
 * one `refresh` starts all three again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { CouponLedgerRecord } from '../../../api/account/coupons';
import { apiService } from '../../../api/ApiService';
import { compositeKeyOf, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { ChipRow } from '../../../components/controls/Chip';
import { IconButton } from '../../../components/controls/IconButton';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { Icon } from '../../../components/icons/Icon';
import { DateRangeSheet } from '../../../components/layers/DateRangeSheet';
import { PagedListView } from '../../../components/lists/PagedListView';
import { PeriodChips, PickedDays } from '../../../components/lists/PeriodChips';
import { TotalsCard } from '../../../components/lists/TotalsCard';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { ColouredHeader } from '../../../components/page/ColouredHeader';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { gradients, space } from '../../../components/tokens';
import { ReservedCouponsNotice } from '../../../domains/money/ReservedCouponsNotice';
import { useBriefWait } from '../../../hooks/useBriefWait';
import { useConsumerAccount } from '../../../hooks/useConsumerAccount';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { useScreenData } from '../../../hooks/useScreenData';
import { useWholeList } from '../../../hooks/useWholeList';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import {
  filterRecordsByDays,
  getCouponRecordDisplayDescription,
  getSignedAmount,
  sumRecordAmounts,
} from '../../../services/wallet/couponRecords';
import { CouponBalance } from './CouponBalance';
import { CouponDebtCard } from './CouponDebtCard';
import { CouponLinks } from './CouponLinks';

/**
 * The keys do double duty: they go to the server as the wanted type, and all but 'all' are
 * compared with `record.type`. A changed key must therefore still match what the records carry.
 */
const TYPES = [
  { key: 'all', label: '全部' },
  { key: 'income', label: '收入' },
  { key: 'expense', label: '支出' },
] as const;

/**
 * Derived from the keys above, so a new entry in TYPES widens the type by itself.
 */
type Type = (typeof TYPES)[number]['key'];

const PERIODS = ['all', '1month', '3months', '6months'] as const;
/**
 * Used for the request and for the paging of `useWholeList`. Both need the same number, or the
 * hook would misjudge how many records a page can hold.
 */
const PAGE_SIZE = 100;
/**
 * Builds the key from five fields, so records that share an id but differ in type, time or amount
 * stay apart. The ledger and the list use the same function and so agree on what counts as one
 * record.
 */
const getRecordKey = ({ id, type, bizType, time, amount }: CouponLedgerRecord) =>
  compositeKeyOf(id, type, bizType, time, amount);

/** The user's coupon balance (消费券), and a list of all coupons received and spent. */
export function Coupon() {
  const navigation = useAppNavigation();
  const { account, failure } = useConsumerAccount();
  const [type, setType] = useState<Type>('all');
  // One filter object serves the chips, the picked days and the date sheet, so a choice made in
  // one shows in the others.
  const period = usePeriodFilter(PERIODS);
  const [isDateSheetOpen, setDateSheetOpen] = useState(false);
  // The first argument is the query, which comes back to the callback as `wanted`. Because the
  // type is in it, choosing another type asks for another ledger instead of narrowing the present
  // one.
  const ledger = useWholeList(
    { type },
    (wanted, page) => apiService.getCouponLedger({ ...wanted, page, pageSize: PAGE_SIZE }),
    { pageSize: PAGE_SIZE, totalMayBePageCount: true, keyOf: getRecordKey, whenRefused: 'none' },
  );
  // An empty object is truthy, so the debt card is still rendered for it, but the card returns
  // null when no total above zero is found.
  const debt = useScreenData(apiService.getCouponClawbackDebtSummary, { whenEmpty: {} });
  /**
   * The card about debts stands above the records, and would push them down if it appeared later. So wait a moment for
   * its data before the records are shown.
   */
  const showsRecords = !useBriefWait(ledger.phase !== 'loading', debt.isLoading);
  // Replaces the ledger's own refresh in the list below, which would leave the balance and the
  // debts as they were. Nothing is awaited: each source reports its own progress.
  const refresh = () => {
    void refreshConsumerAccount();
    void debt.reload();
    ledger.refresh();
  };
  // Set no last day, unless the user has chosen one. The server uses the date in China, where it may already be
  // tomorrow: the newest records would be missing.
  const records = filterRecordsByDays(ledger.items, period.customDays ?? { first: period.days().first }).filter(
    (record) => type === 'all' || record.type === type,
  );
  // Replaces the description by the text that the row shows as its title, so the detail screen,
  // which loads nothing itself, reads the same as the list.
  const openRecord = (record: CouponLedgerRecord) =>
    navigation.navigate('CouponRecordDetail', {
      record: { ...record, description: getCouponRecordDisplayDescription(record) },
    });

  // Handed to the list as its header, so it scrolls with the rows. The totals get their records
  // only when the ledger is complete: with 250 records and 200 of them loaded, a sum would
  // silently miss 50.
  const listHeader = (
    <View style={styles.head}>
      <CouponBalance account={account} isLoading={!account && !failure} />
      <ReservedCouponsNotice onCouponsReturned={ledger.refresh} />
      <CouponLinks />
      <View style={styles.notice}>
        <Icon name="bell" size={18} color="accentText" />
        <AppText kind="small" style={styles.words}>
          消费越多 分红权重将会有所增加哟
        </AppText>
      </View>
      {debt.data && <CouponDebtCard debt={debt.data} />}
      {showsRecords && (
        <>
          <View style={styles.filters}>
            <View style={styles.title}>
              <AppText kind="heading" accessibilityRole="header">
                消费券记录
              </AppText>
              <IconButton name="filter" size={22} label="选择时间范围" onPress={() => setDateSheetOpen(true)} />
            </View>
            <SegmentedControl small label="类型" options={TYPES} selectedKey={type} onSelect={setType} />
            <PeriodChips filter={period} />
            <PickedDays filter={period} />
          </View>
          <CouponTotals type={type} isLoading={ledger.isLoading} records={ledger.complete ? records : undefined} />
        </>
      )}
    </View>
  );

  // The order inside `list` matters: the overrides must follow `...ledger` to win. Until
  // `showsRecords` is true, the list gets no items and the phase 'loading', even if the ledger is
  // ready. The test for `isLast` may use `records`, because rows exist only when `records` are the
  // items.
  return (
    <Screen scroll={false} header={<ColouredHeader background={gradients.shop[0]} title="消费券" />}>
      {ledger.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          inCard
          keepsScrollPosition
          list={{
            ...ledger,
            items: showsRecords ? records : [],
            phase: showsRecords ? ledger.phase : 'loading',
            refresh,
          }}
          keyOf={getRecordKey}
          renderItem={({ item, index }) => (
            <TransactionRow
              currency="coupons"
              title={getCouponRecordDisplayDescription(item)}
              amount={getSignedAmount(item)}
              time={readText(item.time)}
              isLast={index === records.length - 1}
              onPress={() => openRecord(item)}
            />
          )}
          ListHeaderComponent={listHeader}
          skeleton={<ListSkeleton />}
          empty={<EmptyState drawingWidth={180} title="暂无记录" />}
        />
      )}
      <DateRangeSheet filter={period} visible={isDateSheetOpen} onClose={() => setDateSheetOpen(false)}>
        <AppText strong>类型筛选</AppText>
        <ChipRow>
          <SegmentedControl small label="类型" options={TYPES} selectedKey={type} onSelect={setType} />
        </ChipRow>
      </DateRangeSheet>
    </Screen>
  );
}

interface TotalsProps {
  type: Type;
  isLoading: boolean;
  /**
   * Already filtered by period and type. Undefined means that the ledger is incomplete, while an
   * empty array means that nothing matched and is summed like any other.
   */
  records: CouponLedgerRecord[] | undefined;
}

/** The totals are unknown until all records are loaded. */
function CouponTotals({ type, isLoading, records }: TotalsProps) {
  const income = {
    label: '收入合计',
    value: records && sumRecordAmounts(records, 'income'),
    color: 'success' as const,
  };
  // The sum is negated for display: 30 spent is passed on as -30.
  const expense = {
    label: '支出合计',
    value: records && -sumRecordAmounts(records, 'expense'),
    color: 'danger' as const,
  };
  // A total that the type filter rules out is dropped: 'expense' leaves out the income, 'income'
  // leaves out the expenses, and 'all' keeps both in this order.
  return (
    <TotalsCard
      title="合计统计"
      isLoading={isLoading}
      unit="¥"
      totals={[...(type === 'expense' ? [] : [income]), ...(type === 'income' ? [] : [expense])]}
    />
  );
}

/**
 * The negative margins take back part of the gap that `head` puts around the notice, and move the
 * filter button 11 points past the right edge of its row. `flexShrink` lets the notice wrap beside
 * its icon.
 */
const styles = StyleSheet.create({
  head: { gap: space.xl, paddingBottom: space.l },
  notice: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginVertical: -space.xs, marginLeft: space.xs },
  words: { flexShrink: 1 },
  filters: { gap: space.m, marginTop: space.s },
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginRight: -11 },
});
