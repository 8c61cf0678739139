import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { BuzWalletTransaction } from '../../../api/account/businessWallet';
import { apiService } from '../../../api/ApiService';
import { compositeKeyOf, readNumber, readText } from '../../../api/core/fields';
import { Card } from '../../../components/base/Card';
import { ChipSelect } from '../../../components/controls/Chip';
import { PagedListView } from '../../../components/lists/PagedListView';
import { TotalsCard } from '../../../components/lists/TotalsCard';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { addUp } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { DateRange } from '../../common/DateRange';
import { ListHead, PartlySummed } from '../../common/ListHead';
import { OrderSearch } from '../../common/OrderSearch';
import { categoryOf, isIncome, stateOf } from './transactionWords';

const TYPES = [
  { key: 'all', label: '全部' },
  { key: 'income', label: '收入' },
  { key: 'expense', label: '支出' },
] as const;

const CATEGORIES = [
  { key: 'all', label: '全部' },
  { key: 'shop', label: '店铺' },
  { key: 'withdraw', label: '提现' },
  { key: 'service_fee', label: '服务费' },
] as const;

const STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'completed', label: '已完成' },
  { key: 'pending', label: '处理中' },
  { key: 'frozen', label: '冻结中' },
] as const;

type KeyOf<Options extends readonly { key: string }[]> = Options[number]['key'];

const PAGE_SIZE = 30;
/** These have lists of their own. */
const ELSEWHERE = ['dividend', 'union'];

const keyOf = ({ id, type, category, time, amount }: BuzWalletTransaction) =>
  compositeKeyOf(id, type, category, time, amount);

/** Every movement in the shop's purse but its dividends. */
export function WalletDetails() {
  const navigation = useAppNavigation();
  const [type, setType] = useState<KeyOf<typeof TYPES>>('all');
  const [category, setCategory] = useCategory();
  const [status, setStatus] = useState<KeyOf<typeof STATUSES>>('all');
  const period = usePeriodFilter(['all']);
  const [picking, setPicking] = useState(false);
  const [orderKeyword, setOrderKeyword] = useState('');

  const ledger = usePagedList(
    { type, category, status, period, orderKeyword: orderKeyword || undefined },
    ({ period: { daysForServer }, ...filter }, page) => {
      const { first: startDate, last: endDate } = daysForServer();
      return apiService.getBuzWalletTransactions({ ...filter, startDate, endDate, page, pageSize: PAGE_SIZE });
    },
    { keyOf, pageSize: PAGE_SIZE, totalMayBePageCount: true, whenRefused: 'none' },
  );
  const rows = ledger.items.filter((row) => !ELSEWHERE.includes(row.category));
  const coming = ledger.phase === 'loading';

  const head = (
    <View style={styles.head}>
      <Card style={styles.filters}>
        <OrderSearch
          placeholder="输入订单号后点搜索"
          applied={orderKeyword}
          onApply={setOrderKeyword}
          onAgain={ledger.refresh}
        />
        <ChipSelect label="类型" options={TYPES} selectedKey={type} onSelect={setType} />
        <ChipSelect label="分类" options={CATEGORIES} selectedKey={category} onSelect={setCategory} />
        <ChipSelect label="状态" options={STATUSES} selectedKey={status} onSelect={setStatus} />
        <DateRange of={period} choosing={picking} onChoose={setPicking} />
      </Card>
      {(coming || rows.length > 0) && (
        <Totals coming={coming} type={type} rows={rows} isPart={coming || ledger.hasNextPage} />
      )}
      {/* Never all: see `ELSEWHERE`. */}
      <ListHead isPart title="交易记录" count={ledger.phase === 'ready' ? rows.length : undefined} />
    </View>
  );

  return (
    <Screen scroll={false} header={<ScreenHeader title="详细明细" fallbackRoute="BuzWallet" />}>
      {ledger.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          inCard
          list={{ ...ledger, items: rows }}
          keyOf={keyOf}
          renderItem={({ item, index }) => (
            <Movement
              row={item}
              last={index === rows.length - 1}
              onPress={() => navigation.navigate('BuzWalletTransactionDetail', { record: item })}
            />
          )}
          ListHeaderComponent={head}
          skeleton={<ListSkeleton />}
          empty={<EmptyState drawingWidth={180} title={orderKeyword ? '未找到包含该订单号的记录' : '暂无交易记录'} />}
        />
      )}
    </Screen>
  );
}

/** Begins with the one that the screen was opened for. */
function useCategory() {
  const wanted = readText(useParams('WalletDetails').filterCategory);
  const asked = CATEGORIES.find(({ key }) => key === wanted)?.key ?? 'all';
  const [chosen, setChosen] = useState({ asked, category: asked });
  if (asked !== chosen.asked) setChosen({ asked, category: wanted ? asked : chosen.category });
  return [chosen.category, (category: typeof asked) => setChosen({ asked, category })] as const;
}

interface MovementProps {
  row: BuzWalletTransaction;
  last: boolean;
  onPress: () => void;
}

const Movement = ({ row, last, onPress }: MovementProps) => (
  <TransactionRow
    hasThousandsSeparators
    currency="coupons"
    title={readText(row.title)}
    icon={categoryOf(row).icon}
    time={readText(row.time)}
    note={readText(row.orderId) && `订单: ${readText(row.orderId)}`}
    amount={row.amount}
    sign={isIncome(row) ? '+' : '-'}
    status={stateOf(row)}
    isLast={last}
    onPress={onPress}
  />
);

interface TotalsProps {
  type: KeyOf<typeof TYPES>;
  /** They are on their way. */
  coming: boolean;
  rows: BuzWalletTransaction[];
  /** More rows may come. */
  isPart: boolean;
}

function Totals({ type, coming, rows, isPart }: TotalsProps) {
  const total = (ofIncome: boolean) =>
    addUp(rows.filter((row) => isIncome(row) === ofIncome).map(({ amount }) => readNumber(amount)));
  const [income, expense] = [total(true), total(false)];
  const net = addUp([income, -expense]);
  return (
    <TotalsCard
      hasThousandsSeparators
      title="筛选合计"
      isLoading={coming}
      unit="¥"
      net={type === 'all' ? { label: '收支净额', value: net, color: net < 0 ? 'danger' : 'success' } : undefined}
      totals={[
        ...(type === 'expense' ? [] : [{ label: '收入合计', value: income, color: 'success' as const }]),
        ...(type === 'income' ? [] : [{ label: '支出合计', value: -expense, color: 'danger' as const }]),
      ]}
      note={isPart && <PartlySummed />}
    />
  );
}

const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.s },
  filters: { gap: space.m },
});
