/*
 * Shows a paged ledger fed by a simulated server. `usePagedList` calls `loadEntries` for each
 * page, and `PagedListView` renders the result; the selected page size identifies the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { PagedListView } from '../../../components/lists/PagedListView';
import { TransactionRow } from '../../../components/lists/TransactionRow';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';

/**
 * Divisible by both page sizes (3 pages of 15, or 15 of 3). This matters because `loadEntries`
 * always returns full pages and never cuts one at the total.
 */
const TOTAL = 45;
const PAGES = [
  { key: '15', label: '每页 15 笔' },
  { key: '3', label: '每页 3 笔' },
] as const;

/**
 * Lives outside the component, so the failure happens once per module load, not again after
 * remounting or changing the size.
 */
let hasFailed = false;

async function loadEntries(page: number, pageSize: number) {
  await new Promise((resolve) => setTimeout(resolve, 600));
  if (page === 3 && !hasFailed) {
    hasFailed = true;
    return { success: false, message: '网络连接失败，请检查网络设置' };
  }
  // Places count from 1 across pages: page 2 of size 15 holds 16 to 30.
  const list = Array.from({ length: pageSize }, (_, index) => ({ place: (page - 1) * pageSize + index + 1 }));
  return { success: true, data: { list, total: TOTAL } };
}

/**
 * Sample of a list that loads page by page. The third page fails at first, and loads after a retry. If the loaded rows
 * don't fill the frame, the list loads further pages by itself.
 */
export function PagedListSample() {
  const [size, setSize] = useState<(typeof PAGES)[number]['key']>('15');
  const keyOf = ({ place }: { place: number }) => String(place);
  // `size` comes back to the loader as `wanted`, still a string, hence `Number`.
  const list = usePagedList(size, (wanted, page) => loadEntries(page, Number(wanted)), {
    keyOf,
    loadWhenSignedOut: true,
  });
  return (
    <View style={styles.frame}>
      <PagedListView
        inCard
        list={list}
        keyOf={keyOf}
        ListHeaderComponent={
          <View style={styles.head}>
            <SegmentedControl options={PAGES} selectedKey={size} onSelect={setSize} />
          </View>
        }
        empty={<EmptyState title="暂无交易记录" />}
        renderItem={({ item: { place } }) => (
          <TransactionRow title={`第 ${place} 笔`} time="12-22 18:20" amount={place} isLast={place === TOTAL} />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { height: 480, marginHorizontal: -space.l },
  head: { paddingBottom: space.m },
});
