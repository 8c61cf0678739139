/*
 * Lists the ledger entries of the channel given in the route's parameters and lets the user narrow
 * them by type, category, status and days. One filter object decides which entries are listed,
 * which labels and chips are lit, and whether the filter button has a red dot. `groups` ties
 * fields of that object to their options, and both labels and chips are built from it. Choices
 * take effect at once, while the sheet is still open; confirming only closes it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Card } from '../../../components/base/Card';
import { RedDot, Tag } from '../../../components/controls/Badge';
import { Chip } from '../../../components/controls/Chip';
import { IconButton } from '../../../components/controls/IconButton';
import { TextLink } from '../../../components/controls/TextLink';
import type { IconName } from '../../../components/icons/iconShapes';
import { DateRangeFilter, FilterGroup, FilterSheet } from '../../../components/layers/FilterSheet';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { EmptyState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import type { DayRange } from '../../../services/formats/calendar';
import type { FactoryLedgerEntry } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import {
  getTransactionStatusDisplay,
  TRANSACTION_STATUS_OPTIONS,
  TRANSACTION_TYPE_OPTIONS,
} from '../../common/transactionStatus';
import { filterEntries, getSampleEntries, NO_FILTER, type EntryFilter } from './entries';
import { SAMPLE_WALLETS, toWalletChannel } from './wallets';

/**
 * The caller supplies the label for `commission`, since the word for income depends on the
 * channel.
 */
const getCategoryOptions = (income: string) => [
  { key: 'all', label: '全部' },
  { key: 'commission', label: income },
  { key: 'withdraw', label: '提现' },
  { key: 'refund', label: '退款' },
  { key: 'bonus', label: '奖励' },
  { key: 'other', label: '其他' },
];

/**
 * Gives the text of the tag for the chosen days. Either end may be missing, and then only the
 * other one is named.
 */
const formatDayRange = ({ first, last }: DayRange): string | undefined => {
  if (first && last) return `${first} ~ ${last}`;
  // With neither end set, `last &&` passes the undefined on, and `activeLabels` drops it.
  return first ? `从 ${first}` : last && `至 ${last}`;
};

/** The ledger of one sales channel, with sample data. */
export function FactoryWalletDetails() {
  const { navigate } = useAppNavigation();
  // The parameter is converted before use, because the channel serves as a key into
  // `SAMPLE_WALLETS` below.
  const channel = toWalletChannel(useParams('FactoryWalletDetails').type);
  // `NO_FILTER` is both the start and the reset value, so the filter object must not be mutated;
  // the chips and the date range replace it with a copy.
  const [filter, setFilter] = useState(NO_FILTER);
  const [isFilterOpen, setFilterOpen] = useState(false);
  const entries = filterEntries(getSampleEntries(channel), filter);
  // Used by the sheet and by the link beside the tags. It clears the days along with the chips and
  // leaves the sheet open or closed as it was.
  const reset = () => setFilter(NO_FILTER);
  // `as const` keeps each `field` as a literal, so that `filter[field]` is checked against the
  // filter's type.
  const groups = [
    { title: '交易类型', field: 'type', options: TRANSACTION_TYPE_OPTIONS },
    { title: '交易分类', field: 'category', options: getCategoryOptions(SAMPLE_WALLETS[channel].incomeLabel) },
    { title: '交易状态', field: 'status', options: TRANSACTION_STATUS_OPTIONS },
  ] as const;
  // Collects a label for each field that isn't `all`, plus one for the days. With only the
  // category set to `withdraw`, the result is ["提现"]. An empty result hides both the red dot and
  // the row of tags with its reset link.
  const activeLabels = [
    ...groups.map(({ field, options }) =>
      filter[field] === 'all' ? undefined : options.find(({ key }) => key === filter[field])?.label,
    ),
    formatDayRange(filter.days),
  ].filter((label) => label !== undefined);

  // `pointerEvents="none"` lets a press on the red dot reach the filter button beneath it.
  // Pressing a row passes the whole entry on, as the detail page reads it from its parameters.
  return (
    <Screen
      header={
        <ScreenHeader
          sample
          title={`${SAMPLE_WALLETS[channel].label}明细`}
          right={
            <View>
              <IconButton name="filter" label="筛选" onPress={() => setFilterOpen(true)} />
              {activeLabels.length > 0 && (
                <View pointerEvents="none" style={styles.dot}>
                  <RedDot />
                </View>
              )}
            </View>
          }
        />
      }
      refreshControl={<PullToRefresh refreshing={false} onRefresh={() => {}} />}
    >
      {activeLabels.length > 0 && (
        <View style={styles.line}>
          {activeLabels.map((label) => (
            <Tag key={label} tone="lit" label={label} />
          ))}
          <TextLink label="清除" color="danger" onPress={reset} />
        </View>
      )}
      {entries.length === 0 ? (
        <EmptyState drawingWidth={180} title="暂无交易记录" />
      ) : (
        <Card unpadded style={styles.entries}>
          {entries.map((entry, index) => (
            <TransactionRow
              key={entry.id}
              currency="coupons"
              title={entry.title}
              icon={getEntryIcon(entry)}
              time={entry.time}
              amount={entry.amount}
              sign={entry.type === 'income' ? '+' : '-'}
              status={getTransactionStatusDisplay(entry.status)}
              isLast={index === entries.length - 1}
              onPress={() => navigate('FactoryTransactionDetail', { transaction: entry })}
            />
          ))}
        </Card>
      )}
      <FilterSheet
        visible={isFilterOpen}
        title="筛选条件"
        onClose={() => setFilterOpen(false)}
        onReset={reset}
        onConfirm={() => setFilterOpen(false)}
      >
        {groups.map(({ title, field, options }) => (
          <FilterGroup key={field} title={title}>
            {options.map(({ key, label }) => (
              <Chip
                key={key}
                onCard
                label={label}
                selected={filter[field] === key}
                onPress={() => setFilter((old): EntryFilter => ({ ...old, [field]: key }))}
              />
            ))}
          </FilterGroup>
        ))}
        <DateRangeFilter range={filter.days} onChange={(days) => setFilter((old) => ({ ...old, days }))} />
      </FilterSheet>
    </Screen>
  );
}

/**
 * The type is decisive: income gets the same icon and colours whatever its category. Among the
 * other entries the category matters only for withdrawals, which get the bank card, so a refund's
 * icon depends on its type alone.
 */
function getEntryIcon({ type, category }: FactoryLedgerEntry) {
  const name: IconName = type === 'income' ? 'incoming' : category === 'withdraw' ? 'bankCard' : 'outgoing';
  return type === 'income'
    ? ({ name, color: 'success', background: 'successSoft' } as const)
    : ({ name, color: 'danger', background: 'dangerSoft' } as const);
}

/**
 * The card around the entries has no padding, so its rows reach the edges; `overflow: 'hidden'`
 * clips them there.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  dot: { position: 'absolute', top: 8, right: 8 },
  entries: { overflow: 'hidden' },
});
