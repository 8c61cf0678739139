/*
 * Shows the agent's ledger as a paged list under two cards of filters. Type, category, status and
 * period go together into the paged-list hook, whose loader turns the period into a first and last
 * day and asks the API for one page. The result feeds both the rows and the count in the heading.
 * The same key function identifies entries for the hook and for the view. When the hook reports a
 * signed-out user, the filters disappear along with the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { AgentLedgerEntry } from '../../../api/account/agent';
import { apiService } from '../../../api/ApiService';
import { readNumber, readText } from '../../../api/core/fields';
import { Card } from '../../../components/base/Card';
import { ChipSelect } from '../../../components/controls/Chip';
import { PagedListView } from '../../../components/lists/PagedListView';
import { PeriodChips } from '../../../components/lists/PeriodChips';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { DateRangeField } from '../../common/DateRangeField';
import { ListHeading } from '../../common/ListHeading';
import { TRANSACTION_STATUS_OPTIONS, TRANSACTION_TYPE_OPTIONS } from '../../common/transactionStatus';
import { LedgerEntryRow } from './LedgerEntryRow';

/**
 * The type of the `category` state is derived from these keys, and the selected key is sent to the
 * server exactly as it is written here.
 */
const CATEGORIES = [
  { key: 'all', label: '全部' },
  { key: 'commission', label: '佣金' },
  { key: 'withdraw', label: '提现' },
] as const;

const PERIODS = ['all', 'today', 'week', 'month', '1month', '3months', '6months'] as const;
/**
 * Goes both into the request and to the hook, so that the two agree on how many entries a full
 * page has.
 */
const PAGE_SIZE = 1000;

/**
 * Defined outside the component so that it stays the same function from one render to the next.
 */
const keyOf = ({ id }: AgentLedgerEntry) => readText(id);

/** All ledger entries of the agent, with filters. */
export function AgentWalletDetails() {
  const [type, setType] = useState<(typeof TRANSACTION_TYPE_OPTIONS)[number]['key']>('all');
  const [category, setCategory] = useState<(typeof CATEGORIES)[number]['key']>('all');
  const [status, setStatus] = useState<(typeof TRANSACTION_STATUS_OPTIONS)[number]['key']>('all');
  const period = usePeriodFilter(PERIODS);
  // The custom chip of the period sets this to true, and the date field below it reports opening
  // and closing through the same setter.
  const [isPickingDates, setPickingDates] = useState(false);

  // The loader takes the filters from its argument, so a page is requested with the filters it was
  // wanted for. `period` is split off because the server gets days and not a period; type,
  // category and status are passed on unchanged.
  const ledger = usePagedList(
    { type, category, status, period },
    ({ period: { daysForServer }, ...filter }, page) => {
      // The days are worked out when a page is requested, not during rendering.
      const { first: startDate, last: endDate } = daysForServer();
      return apiService.getBuzAgentWalletLedger({ ...filter, startDate, endDate, page, pageSize: PAGE_SIZE });
    },
    { keyOf, pageSize: PAGE_SIZE, whenRefused: 'none' },
  );
  const { items } = ledger;
  // The server's total counts entries that may not have loaded yet: with a total of 2300 and 1000
  // entries loaded, the heading says 2300. Without a readable total it falls back to the 1000
  // loaded. The heading shows neither until the phase is 'ready'.
  const total = readNumber(ledger.extraFields?.total) ?? items.length;

  return (
    <Screen scroll={false} header={<ScreenHeader title="账变明细" fallbackRoute="BuzMainTabs" />}>
      {ledger.isSignedOut ? (
        <SignedOutState />
      ) : (
        <PagedListView
          inCard
          keepsScrollPosition
          list={ledger}
          keyOf={keyOf}
          renderItem={({ item, index }) => (
            <LedgerEntryRow
              hasThousandsSeparators
              entry={item}
              time={readText(item.time)}
              isLast={index === items.length - 1}
            />
          )}
          ListHeaderComponent={
            <View style={styles.head}>
              <Card style={styles.filters}>
                <PeriodChips
                  onCard
                  label="时间"
                  filter={period}
                  customChip={{ label: '自选', onPress: () => setPickingDates(true) }}
                />
                <DateRangeField
                  title="查询区间"
                  filter={period}
                  isOpen={isPickingDates}
                  onOpenChange={setPickingDates}
                />
              </Card>
              <Card style={styles.filters}>
                <ChipSelect label="类型" options={TRANSACTION_TYPE_OPTIONS} selectedKey={type} onSelect={setType} />
                <ChipSelect label="分类" options={CATEGORIES} selectedKey={category} onSelect={setCategory} />
                <ChipSelect
                  label="状态"
                  options={TRANSACTION_STATUS_OPTIONS}
                  selectedKey={status}
                  onSelect={setStatus}
                />
              </Card>
              <ListHeading title="交易记录" count={ledger.phase === 'ready' ? total : undefined} />
            </View>
          }
          skeleton={<ListSkeleton />}
          empty={<EmptyState drawingWidth={180} title="暂无交易记录" />}
        />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.s },
  filters: { gap: space.m },
});
