/*
 * Lists the wallet's transactions page by page below a card of filters, with totals for the rows
 * loaded so far. The filters are gathered in the object given to `usePagedList`, whose loader
 * turns them into a server request. The loaded items pass through one more filter here, which
 * gives `rows`; the list, the count and the totals are all taken from these. Pressing a row hands
 * its whole record to the detail page.
 */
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
import { sumYuan } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { DateRangeField } from '../../common/DateRangeField';
import { ListHeading, PartialSumNote } from '../../common/ListHeading';
import { OrderNumberSearch } from '../../common/OrderNumberSearch';
import { getCategoryInfo, getStatusInfo, isIncome } from './transactionLabels';

/**
 * The keys of these three option lists go into the request unchanged, "all" included, so renaming
 * one changes what the server is asked for.
 */
const TYPES = [
  { key: 'all', label: '全部' },
  { key: 'income', label: '收入' },
  { key: 'expense', label: '支出' },
] as const;

/**
 * These keys also decide which `filterCategory` route parameters are recognized.
 */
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

/**
 * Turns an option list into the union of its keys, such as 'all' | 'income' | 'expense'. This
 * relies on `as const`: without it, each key would widen to `string` and the state would accept
 * any text.
 */
type KeyOf<Options extends readonly { key: string }[]> = Options[number]['key'];

const PAGE_SIZE = 30;
/** Categories that this list leaves out, since they have pages of their own. */
const HIDDEN_CATEGORIES = ['dividend', 'union'];

/**
 * Identifies a row by five fields rather than by the id alone. The paging hook and the list view
 * both get this function, so they agree on which rows are the same.
 */
const keyOf = ({ id, type, category, time, amount }: BuzWalletTransaction) =>
  compositeKeyOf(id, type, category, time, amount);

/** All transactions in the merchant's wallet, except dividends and union commissions. */
export function WalletDetails() {
  const navigation = useAppNavigation();
  const [type, setType] = useState<KeyOf<typeof TYPES>>('all');
  const [category, setCategory] = useCategoryFilter();
  const [status, setStatus] = useState<KeyOf<typeof STATUSES>>('all');
  // The same object is part of the request filter and drives `DateRangeField`, so a period picked
  // there reaches the loader.
  const period = usePeriodFilter(['all']);
  // Kept out of the request filter, since opening the date picker doesn't change what is listed.
  const [isPickingDates, setPickingDates] = useState(false);
  // Holds the applied keyword, which changes when `OrderNumberSearch` calls `onApply`. It also
  // selects the text of the empty state.
  const [orderKeyword, setOrderKeyword] = useState('');

  // An empty keyword is passed as undefined, so it doesn't count as a search for an empty text.
  const ledger = usePagedList(
    { type, category, status, period, orderKeyword: orderKeyword || undefined },
    ({ period: { daysForServer }, ...filter }, page) => {
      // The period is converted into its first and last day at the time of each request. It is
      // taken out of `filter` first, because the server gets the two days instead of the period
      // object.
      const { first: startDate, last: endDate } = daysForServer();
      return apiService.getBuzWalletTransactions({ ...filter, startDate, endDate, page, pageSize: PAGE_SIZE });
    },
    { keyOf, pageSize: PAGE_SIZE, totalMayBePageCount: true, whenRefused: 'none' },
  );
  // Hidden rows are dropped after loading, so a page can show fewer rows than it holds: 30 loaded
  // transactions with 4 dividends leave 26. `ledger.items` keeps them all, so the paging hook
  // still works with the full pages.
  const rows = ledger.items.filter((row) => !HIDDEN_CATEGORIES.includes(row.category));
  const isLoading = ledger.phase === 'loading';

  // The totals appear during loading and when there are rows, but not above an empty result. The
  // count is withheld until the list is ready.
  const head = (
    <View style={styles.head}>
      <Card style={styles.filters}>
        <OrderNumberSearch
          placeholder="输入订单号后点搜索"
          appliedKeyword={orderKeyword}
          onApply={setOrderKeyword}
          onReload={ledger.refresh}
        />
        <ChipSelect label="类型" options={TYPES} selectedKey={type} onSelect={setType} />
        <ChipSelect label="分类" options={CATEGORIES} selectedKey={category} onSelect={setCategory} />
        <ChipSelect label="状态" options={STATUSES} selectedKey={status} onSelect={setStatus} />
        <DateRangeField filter={period} isOpen={isPickingDates} onOpenChange={setPickingDates} />
      </Card>
      {(isLoading || rows.length > 0) && (
        <Totals isLoading={isLoading} type={type} rows={rows} isPartial={isLoading || ledger.hasNextPage} />
      )}
      {/* The count is always partial, because the list leaves out the `HIDDEN_CATEGORIES`. */}
      <ListHeading isPartial title="交易记录" count={ledger.phase === 'ready' ? rows.length : undefined} />
    </View>
  );

  // The list view gets the ledger with its items replaced by `rows`. The check for the last row
  // must use `rows.length` too, because `index` counts the visible rows.
  return (
    <Screen scroll={false} header={<ScreenHeader title="详细明细" fallbackRoute="BuzWallet" />}>
      {ledger.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          inCard
          keepsScrollPosition
          list={{ ...ledger, items: rows }}
          keyOf={keyOf}
          renderItem={({ item, index }) => (
            <TransactionListRow
              row={item}
              isLast={index === rows.length - 1}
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

/** Starts with the category from the route parameters. */
function useCategoryFilter() {
  const wanted = readText(useParams('WalletDetails').filterCategory);
  // A missing or unknown category in the route falls back to "all".
  const requested = CATEGORIES.find(({ key }) => key === wanted)?.key ?? 'all';
  // Remembers the route's category next to the chosen one, so that a later render can tell a new
  // route parameter from a choice of the user.
  const [chosen, setChosen] = useState({ requested, category: requested });
  // Suppose the route asks for "shop" and the user then picks "withdraw": `requested` is still
  // "shop", so the choice stays. If the route later asks for "service_fee", that replaces it; if
  // the parameter disappears, the choice is kept. Setting state while rendering is fine here,
  // because storing the new `requested` makes the condition false on the next pass.
  if (requested !== chosen.requested) setChosen({ requested, category: wanted ? requested : chosen.category });
  return [chosen.category, (category: typeof requested) => setChosen({ requested, category })] as const;
}

interface MovementProps {
  row: BuzWalletTransaction;
  isLast: boolean;
  onPress: () => void;
}

/**
 * The amount is passed on as the record has it, and the sign comes separately from `isIncome`.
 * Without an order number the note is an empty string.
 */
const TransactionListRow = ({ row, isLast, onPress }: MovementProps) => (
  <TransactionRow
    hasThousandsSeparators
    currency="coupons"
    title={readText(row.title)}
    icon={getCategoryInfo(row).icon}
    time={readText(row.time)}
    note={readText(row.orderId) && `订单: ${readText(row.orderId)}`}
    amount={row.amount}
    sign={isIncome(row) ? '+' : '-'}
    status={getStatusInfo(row)}
    isLast={isLast}
    onPress={onPress}
  />
);

interface TotalsProps {
  type: KeyOf<typeof TYPES>;
  isLoading: boolean;
  /**
   * The rows that are loaded and visible, with the hidden categories already removed.
   */
  rows: BuzWalletTransaction[];
  /** Whether more transactions can be loaded, so that the totals are incomplete. */
  isPartial: boolean;
}

function Totals({ type, isLoading, rows, isPartial }: TotalsProps) {
  // Each row falls into exactly one of the two sums, since `isIncome` is either true or false for
  // it.
  const total = (ofIncome: boolean) =>
    sumYuan(rows.filter((row) => isIncome(row) === ofIncome).map(({ amount }) => readNumber(amount)));
  const [income, expense] = [total(true), total(false)];
  // Incomes of 100 and 20.5 with an expense of 30 give 120.5 and 30, so the net is 120.5 + (-30) =
  // 90.5. A net of exactly 0 gets the success color. The net is shown only for the type "all";
  // otherwise one of the two sums is left out as well.
  const net = sumYuan([income, -expense]);
  return (
    <TotalsCard
      hasThousandsSeparators
      title="筛选合计"
      isLoading={isLoading}
      unit="¥"
      net={type === 'all' ? { label: '收支净额', value: net, color: net < 0 ? 'danger' : 'success' } : undefined}
      totals={[
        ...(type === 'expense' ? [] : [{ label: '收入合计', value: income, color: 'success' as const }]),
        ...(type === 'income' ? [] : [{ label: '支出合计', value: -expense, color: 'danger' as const }]),
      ]}
      note={isPartial && <PartialSumNote />}
    />
  );
}

const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.s },
  filters: { gap: space.m },
});
