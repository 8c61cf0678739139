import { useEffect, useState } from 'react';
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
import { PeriodChips } from '../../../components/lists/PeriodChips';
import { TotalsCard } from '../../../components/lists/TotalsCard';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { ColouredHeader } from '../../../components/page/ColouredHeader';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { gradients, space } from '../../../components/tokens';
import { HeldCoupons } from '../../../domains/money/HeldCoupons';
import { useConsumerAccount } from '../../../hooks/useConsumerAccount';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { useScreenData } from '../../../hooks/useScreenData';
import { useWholeList } from '../../../hooks/useWholeList';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import {
  getCouponRecordDisplayDescription,
  recordsWithin,
  signedAmount,
  sumOf,
} from '../../../services/wallet/couponRecords';
import { CouponBalance } from './CouponBalance';
import { DebtCard } from './DebtCard';
import { Ways } from './Ways';

const TYPES = [
  { key: 'all', label: '全部' },
  { key: 'income', label: '收入' },
  { key: 'expense', label: '支出' },
] as const;

type Type = (typeof TYPES)[number]['key'];

const PERIODS = ['all', '1month', '3months', '6months'] as const;
const PAGE_SIZE = 100;
const DEBT_LIMIT_MS = 1000;
const keyOf = ({ id, type, bizType, time, amount }: CouponLedgerRecord) =>
  compositeKeyOf(id, type, bizType, time, amount);

/** The consumer's coupons: how many there are, and every one that came or went. */
export function Coupon() {
  const navigation = useAppNavigation();
  const { account, failure } = useConsumerAccount();
  const [type, setType] = useState<Type>('all');
  const period = usePeriodFilter(PERIODS);
  const [choosingDays, setChoosingDays] = useState(false);
  const ledger = useWholeList(
    { type },
    (wanted, page) => apiService.getCouponLedger({ ...wanted, page, pageSize: PAGE_SIZE }),
    { pageSize: PAGE_SIZE, totalMayBePageCount: true, keyOf, whenRefused: 'none' },
  );
  const debt = useScreenData(apiService.getCouponClawbackDebtSummary, { whenEmpty: {} });
  const hasCome = ledger.phase !== 'loading';
  const [hasWaited, setWaited] = useState(false);
  useEffect(() => {
    if (!hasCome) return undefined;
    const timer = setTimeout(() => setWaited(true), DEBT_LIMIT_MS);
    return () => clearTimeout(timer);
  }, [hasCome]);
  /** The records stand below what is owed: they wait a moment for its answer, so that it doesn't push them down. */
  const isDebtKnown = debt.data !== undefined || debt.failure !== undefined || hasWaited;
  const refresh = () => {
    void refreshConsumerAccount();
    void debt.reload();
    ledger.refresh();
  };
  // Without an end: what has just come in may bear the platform's next day.
  const records = recordsWithin(ledger.items, period.customDays ?? { first: period.days().first }).filter(
    (record) => type === 'all' || record.type === type,
  );
  const openRecord = (record: CouponLedgerRecord) =>
    navigation.navigate('CouponRecordDetail', {
      record: { ...record, description: getCouponRecordDisplayDescription(record) },
    });

  const head = (
    <View style={styles.head}>
      <CouponBalance account={account} isLoading={!account && !failure} />
      <HeldCoupons onReturned={ledger.refresh} />
      <Ways />
      <View style={styles.notice}>
        <Icon name="bell" size={18} color="accentText" />
        <AppText kind="small" style={styles.words}>
          消费越多 分红权重将会有所增加哟
        </AppText>
      </View>
      {debt.data && <DebtCard debt={debt.data} />}
      {isDebtKnown && (
        <>
          <View style={styles.filters}>
            <View style={styles.title}>
              <AppText kind="heading" accessibilityRole="header">
                消费券记录
              </AppText>
              <IconButton name="filter" size={22} label="选择时间范围" onPress={() => setChoosingDays(true)} />
            </View>
            <SegmentedControl small label="类型" options={TYPES} selectedKey={type} onSelect={setType} />
            <PeriodChips filter={period} />
          </View>
          <Totals type={type} coming={ledger.isLoading} records={ledger.complete ? records : undefined} />
        </>
      )}
    </View>
  );

  return (
    <Screen scroll={false} header={<ColouredHeader background={gradients.shop[0]} title="消费券" />}>
      {ledger.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          inCard
          list={{
            ...ledger,
            items: isDebtKnown ? records : [],
            phase: isDebtKnown ? ledger.phase : 'loading',
            refresh,
          }}
          keyOf={keyOf}
          renderItem={({ item, index }) => (
            <TransactionRow
              currency="coupons"
              title={getCouponRecordDisplayDescription(item)}
              amount={signedAmount(item)}
              time={readText(item.time)}
              isLast={index === records.length - 1}
              onPress={() => openRecord(item)}
            />
          )}
          ListHeaderComponent={head}
          skeleton={<ListSkeleton />}
          empty={<EmptyState drawingWidth={180} title="暂无记录" />}
        />
      )}
      <DateRangeSheet filter={period} visible={choosingDays} onClose={() => setChoosingDays(false)}>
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
  coming: boolean;
  records: CouponLedgerRecord[] | undefined;
}

/** Unknown until the list has come whole. */
function Totals({ type, coming, records }: TotalsProps) {
  const income = { label: '收入合计', value: records && sumOf(records, 'income'), color: 'success' as const };
  const expense = { label: '支出合计', value: records && -sumOf(records, 'expense'), color: 'danger' as const };
  return (
    <TotalsCard
      title="合计统计"
      isLoading={coming}
      unit="¥"
      totals={[...(type === 'expense' ? [] : [income]), ...(type === 'income' ? [] : [expense])]}
    />
  );
}

const styles = StyleSheet.create({
  head: { gap: space.xl, paddingBottom: space.l },
  notice: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginVertical: -space.xs, marginLeft: space.xs },
  words: { flexShrink: 1 },
  filters: { gap: space.m, marginTop: space.s },
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginRight: -11 },
});
