/*
 * Combines a status, a period, a search text and the caller's own filters into one query for a
 * paged list of dividend rights. Changes to these values flow into `usePagedList`, which calls the
 * caller's `load` for the wanted page. The period chips and the search field are on the page
 * itself, while the status, the dates and the caller's filters are in a bottom sheet. Pressing a
 * row opens the payout schedule of its order.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DividendRightDetail, DividendRightQuery } from '../../api/account/dividends';
import type { ApiResult, Rows } from '../../api/core/ApiResult';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { IconButton } from '../../components/controls/IconButton';
import { DateRangeSheet } from '../../components/layers/DateRangeSheet';
import { PeriodChips } from '../../components/lists/PeriodChips';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { useDebouncedSearchText } from '../../hooks/useDebouncedSearchText';
import { usePagedList } from '../../hooks/usePagedList';
import { usePeriodFilter } from '../../hooks/usePeriodFilter';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { DividendRightDetailList, getDividendRightKey } from './DividendRightDetailList';

/**
 * The keys are sent to `load` as they are, including `all`.
 */
const STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'active', label: '分红中' },
  { key: 'completed', label: '已分完' },
];

const PERIODS = ['all', '1month', '3months', '6months'] as const;
/**
 * Used for the request and for the paging of the list. Both need the same number, or the list
 * would misjudge which pages are full.
 */
const PAGE_SIZE = 20;
const TYPING_PAUSE_MS = 300;

interface Props {
  title?: string;
  /** Whose dividend rights are listed. Also passed on to the page that shows the payout schedule of an order. */
  role: 'consumer' | 'merchant';
  /**
   * Fetches one page. The caller decides which endpoint is used and may add filters of its own,
   * which it then has to describe in `filterKey`.
   */
  load: (query: DividendRightQuery) => Promise<ApiResult<Rows<DividendRightDetail>>>;
  /**
   * Identifies the filters that `load` adds by itself. Empty if there are none. If this changes, the list is loaded
   * again.
   */
  filterKey?: string;
  /**
   * If left out, the default text of the list component applies, because undefined is passed on.
   */
  searchPlaceholder?: string;
  /** More filters for the bottom sheet. */
  children?: React.ReactNode;
}

/** Lists all orders that pay dividends, with filters by status and date. */
export function DividendRightListPage({
  title = '分红权明细',
  role,
  load,
  filterKey = '',
  searchPlaceholder,
  children,
}: Props) {
  const navigation = useAppNavigation();
  const [status, setStatus] = useState('all');
  const period = usePeriodFilter(PERIODS);
  // Follows each keystroke so that the field stays responsive. The query uses the debounced copy
  // below instead, which saves a request per letter.
  const [keyword, setKeyword] = useState('');
  const [isFilterOpen, setFilterOpen] = useState(false);
  const debouncedKeyword = useDebouncedSearchText(keyword, TYPING_PAUSE_MS);
  // The first argument holds everything that the result depends on. `narrowedTo` isn't read by the
  // loader: it is there so that a change of the caller's filters changes the query. An empty
  // keyword becomes undefined, so no search text is sent.
  const rights = usePagedList(
    { status, keyword: debouncedKeyword || undefined, period, narrowedTo: filterKey, load },
    (wanted, page) => {
      // Reads from `wanted` and not from the variables of the component, so that the page is
      // requested with the filters it belongs to. The same goes for `load`.
      const { first: startDate, last: endDate } = wanted.period.daysForServer();
      const { status: ofStatus, keyword } = wanted;
      return wanted.load({ page, pageSize: PAGE_SIZE, status: ofStatus, keyword, startDate, endDate });
    },
    { pageSize: PAGE_SIZE, keyOf: getDividendRightKey, whenRefused: 'none' },
  );

  // Marks the filter button if something in the sheet is set. The keyword isn't counted, since
  // people can see it in the search field.
  const isFiltered = status !== 'all' || filterKey !== '' || Boolean(period.customDays);

  // Passes on what the row already knows, with 0 for amounts and periods that can't be read.
  const openSchedule = (right: DividendRightDetail) => {
    const orderId = readText(right.order_id);
    // Some rows have no order id, or have "0". There is no schedule to open for them, so a press
    // does nothing.
    if (!orderId || orderId === '0') return;
    navigation.navigate('OrderDividendSchedule', {
      orderId,
      orderNumber: readText(right.order_no),
      shopName: readText(right.shop_name),
      amount: readNumber(right.order_amount) ?? 0,
      dividendRightTotal: readNumber(right.dividend_total) ?? 0,
      dividendPaidPeriods: readNumber(right.paid_periods) ?? 0,
      fromRole: role,
    });
  };

  return (
    <Screen scroll={false} header={<ScreenHeader title={title} />}>
      <View style={styles.filters}>
        <View style={styles.periods}>
          <PeriodChips filter={period} />
        </View>
        <IconButton
          name="filter"
          size={22}
          color={isFiltered ? 'accentText' : 'ink'}
          label={isFiltered ? '筛选，已筛选' : '筛选'}
          onPress={() => setFilterOpen(true)}
        />
      </View>
      <DividendRightDetailList
        list={rights}
        keyword={keyword}
        onKeywordChange={setKeyword}
        searchPlaceholder={searchPlaceholder}
        onItemPress={openSchedule}
      />
      <DateRangeSheet filter={period} visible={isFilterOpen} title="筛选条件" onClose={() => setFilterOpen(false)}>
        <AppText strong>状态筛选</AppText>
        <ChipRow>
          {STATUSES.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === status} onPress={() => setStatus(key)} />
          ))}
        </ChipRow>
        {children}
      </DateRangeSheet>
    </Screen>
  );
}

/**
 * The row of chips takes the space that the filter button leaves.
 */
const styles = StyleSheet.create({
  filters: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingBottom: space.s,
  },
  // Cuts off the scrolling chips just before the icon of the filter button.
  periods: { flex: 1, overflow: 'hidden', marginRight: -space.m, paddingVertical: space.s },
});
