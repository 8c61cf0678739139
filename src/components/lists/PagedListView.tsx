import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { uniqueBy } from '../../api/core/fields';
import type { PagedListState } from '../../hooks/usePagedList';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { listBelowFieldProps } from '../../platform/view/keepFocus';
import { VirtualList, type VirtualListProps, type VirtualListRef } from '../../platform/view/VirtualList';
import { addThousandsSeparators } from '../../services/formats/money';
import { MAX_PARALLEL_PAGES } from '../../services/loadAllPages';
import { AppText } from '../base/AppText';
import { Spinner } from '../base/Spinner';
import { HeaderDividerOnScroll } from '../page/HeaderDivider';
import { ErrorCard, ErrorState, SignedOutState } from '../page/PageState';
import { PullToRefresh } from '../page/PullToRefresh';
import { CardsSkeleton, ListSkeleton } from '../page/Skeleton';
import { colors, radius, space } from '../tokens';

const GAPS = {
  card: () => <View style={{ height: space.m }} />,
  line: () => <View style={styles.line} />,
  none: undefined,
};

/**
 * The data that a `PagedListView` shows. `usePagedList` returns it. Lists that don't use this hook provide the same
 * fields.
 */
export type PagedListData<T> = Omit<PagedListState<T>, 'pageCount' | 'extraFields' | 'updateRows' | 'reload'>;

interface Props<T> extends Pick<
  VirtualListProps<T>,
  'renderItem' | 'tabIndex' | 'ListHeaderComponent' | 'onScroll' | 'contentContainerStyle' | 'numColumns' | 'extraData'
> {
  list: PagedListData<T>;
  keyOf: (item: T) => string;
  /** Shown if the server has no rows: an `EmptyState` with a text that fits this list. */
  empty: React.ReactElement;
  /** Shown if loading fails, instead of the usual error message. */
  errorContent?: React.ReactElement;
  /**
   * Shown until the first rows have loaded. Needed only if the rows look neither like cards nor like a list of people.
   */
  skeleton?: React.ReactElement;
  /** Draws all rows in one white card. */
  inCard?: boolean;
  /** Between two rows: a gap (`card`), a line (`line`) or nothing (`none`). */
  gap?: keyof typeof GAPS;
  /**
   * Keeps the scroll position when another list replaces this one. Needed if the list is only the lower part of a page,
   * or if its filters scroll with the rows.
   */
  keepsScrollPosition?: boolean;
  ref?: React.Ref<PagedListViewRef<T>>;
}

export type PagedListViewRef<T> = VirtualListRef<T>;

/**
 * A long list that loads the next page before the user reaches the end, and also shows loading, empty and error states.
 */
export function PagedListView<T>({
  list: originalList,
  keyOf,
  empty,
  errorContent,
  inCard,
  gap: customGap,
  keepsScrollPosition = false,
  skeleton: customSkeleton,
  renderItem,
  contentContainerStyle,
  ref,
  ...props
}: Props<T>) {
  // Remove duplicates: if two rows had the same key, all rows after them would stay blank.
  const list = { ...originalList, items: uniqueBy(originalList.items, keyOf) };
  const gap = customGap ?? (inCard ? 'none' : 'card');
  const skeleton = customSkeleton ?? (gap === 'card' ? <CardsSkeleton /> : <ListSkeleton />);
  const { measure, height } = useLoadUntilFull(list);
  const contentKey = useContentKey(list, keyOf);
  const listRef = useRef<VirtualListRef<T>>(null);
  useImperativeHandle(ref, () => listRef.current!);
  // Scroll to the top when another list is shown. The header stays mounted, since the user may be typing in it.
  const startAtTop = useEffectEvent((_subject: string) => {
    if (!keepsScrollPosition) listRef.current?.scrollToOffset({ offset: 0 });
  });
  useEffect(() => startAtTop(contentKey), [contentKey]);
  useResultCountAnnouncement(
    contentKey,
    list.phase === 'ready' && !mayHaveRowsLater(list) ? list.items.length : undefined,
    list.hasNextPage,
  );

  const getStatusStyle = () => {
    const isLoading = !list.isSignedOut && (list.phase === 'loading' || mayHaveRowsLater(list));
    // The page must not become shorter while the rows are replaced: the scroll position would change.
    if (props.ListHeaderComponent) return keepsScrollPosition && isLoading && { minHeight: height };
    // Without a header, the empty or error state stands at the same height as on other pages. This height is unknown
    // before the first layout.
    return { minHeight: Math.max(0, height - 2 * space.m), opacity: isLoading || height > 0 ? 1 : 0 };
  };

  return (
    <HeaderDividerOnScroll>
      <VirtualList
        ref={listRef}
        data={list.items}
        keyExtractor={keyOf}
        renderItem={
          inCard && renderItem
            ? (row) => (
                <View
                  style={[
                    styles.inCard,
                    row.index === 0 && styles.first,
                    row.index === list.items.length - 1 && styles.last,
                  ]}
                >
                  {renderItem(row)}
                </View>
              )
            : renderItem
        }
        refreshControl={<PullToRefresh refreshing={list.refreshing} onRefresh={list.refresh} />}
        // After a failed request, wait until the user retries: the end of the list is still visible, and would cause
        // endless requests.
        onEndReached={list.incomplete ? undefined : () => list.loadMore()}
        onEndReachedThreshold={0.6}
        // Disabled: if rows were added at the top of the list, they would appear above the visible area, where the user
        // doesn't see them.
        maintainVisibleContentPosition={{ disabled: true }}
        onLayout={({ nativeEvent }) => measure({ view: nativeEvent.layout.height })}
        onContentSizeChange={(_width, content) => measure({ content })}
        ItemSeparatorComponent={GAPS[gap]}
        ListEmptyComponent={
          <View style={getStatusStyle()}>
            <ListStatus list={list} empty={empty} errorContent={errorContent} skeleton={skeleton} />
          </View>
        }
        ListFooterComponent={<ListFooter list={list} />}
        contentContainerStyle={[styles.content, props.ListHeaderComponent && styles.page, contentContainerStyle]}
        {...listBelowFieldProps}
        {...props}
        ListHeaderComponent={
          <>
            {list.isOutdated && (
              <View style={styles.outdated}>
                <ErrorCard message={list.failure} onRetry={list.refresh} />
              </View>
            )}
            {props.ListHeaderComponent}
          </>
        }
      />
    </HeaderDividerOnScroll>
  );
}

/**
 * Returns whether the list has no rows to show yet, but the next pages may have some. Don't show the list as empty in
 * this case.
 */
const mayHaveRowsLater = <T,>({ phase, items, hasNextPage, loadingMore }: PagedListData<T>) =>
  phase === 'ready' && items.length === 0 && (hasNextPage || loadingMore);

/**
 * Returns a key that changes when the list shows something else: another request to the server, or another search or
 * filter on the phone. A filter on the phone changes the visible rows, but not the loaded data.
 */
function useContentKey<T>({ dataKey, phase, items, loadedData }: PagedListData<T>, keyOf: (item: T) => string): string {
  const rows = items.map(keyOf).join('\n');
  const previous = useRef<{ loaded: unknown; rows: string }>(undefined);
  const [filterChanges, setFilterChanges] = useState(0);
  useEffect(() => {
    if (previous.current && previous.current.loaded === loadedData && previous.current.rows !== rows)
      setFilterChanges((before) => before + 1);
    previous.current = phase === 'ready' ? { loaded: loadedData, rows } : undefined;
  }, [phase, loadedData, rows]);
  return `${dataKey} ${filterChanges}`;
}

/** Loads more pages until the rows fill the screen: a list that can't scroll never reports that its end was reached. */
function useLoadUntilFull<T>(list: PagedListData<T>) {
  const { items, hasNextPage, incomplete, loadingMore, loadMore } = list;
  const [heights, setHeights] = useState({ view: 0, content: 0, rows: 0 });
  // A height that was measured before these rows were rendered, such as that of the skeleton, doesn't count.
  const isMeasured = heights.rows === items.length && heights.content > 0;
  const hasNoRowsYet = mayHaveRowsLater(list);
  const needsMoreRows = hasNoRowsYet || (isMeasured && heights.content < heights.view);
  const loadNextPages = useEffectEvent(() => loadMore(hasNoRowsYet ? MAX_PARALLEL_PAGES : 1));
  useEffect(() => {
    if (needsMoreRows && hasNextPage && !incomplete && !loadingMore) loadNextPages();
  }, [needsMoreRows, hasNextPage, incomplete, loadingMore]);
  const measure = (changed: { view: number } | { content: number }) =>
    setHeights((old) => ({ ...old, ...changed, ...('content' in changed && { rows: items.length }) }));
  return { measure, height: heights.view };
}

function ListStatus<T>({
  list,
  empty,
  errorContent,
  skeleton,
}: Pick<Props<T>, 'list' | 'empty' | 'errorContent' | 'skeleton'>) {
  if (list.isSignedOut) return <SignedOutState />;
  if (list.phase === 'loading') return skeleton;
  if (list.phase === 'failed') return errorContent ?? <ErrorState message={list.failure} onRetry={list.refresh} />;
  if (list.incomplete && !list.isOutdated)
    return errorContent ?? <ErrorState message={list.failure} onRetry={() => list.loadMore()} />;
  if (!mayHaveRowsLater(list)) return empty;
  return (
    <>
      {list.searchedCount !== undefined && list.searchedCount > 0 && (
        <AppText kind="small" color="textSoft" center style={styles.looking}>
          已查看 {addThousandsSeparators(String(list.searchedCount))} 条，正在继续查找…
        </AppText>
      )}
      {skeleton}
    </>
  );
}

function ListFooter<T>({ list }: Pick<Props<T>, 'list'>) {
  if (list.items.length === 0) return null;
  if (list.loadingMore) {
    return (
      <View accessibilityRole="progressbar" accessibilityLabel="加载中..." style={styles.footer}>
        <Spinner />
        <AppText kind="small" color="textSoft">
          加载中...
        </AppText>
      </View>
    );
  }
  if (list.incomplete && !list.isOutdated) {
    return (
      <View style={styles.failed}>
        <ErrorCard message={list.failure} onRetry={() => list.loadMore()} />
      </View>
    );
  }
  if (list.phase !== 'ready' || list.hasNextPage) return null;
  return (
    <View style={styles.footer}>
      <View style={styles.dash} />
      <AppText kind="small" color="textFaint">
        没有更多了
      </AppText>
      <View style={styles.dash} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: space.l, paddingVertical: space.m },
  // With a header, the content starts at the same height as in a `Screen`.
  page: { paddingTop: space.s },
  inCard: { overflow: 'hidden', backgroundColor: colors.card },
  first: { borderTopLeftRadius: radius.l, borderTopRightRadius: radius.l },
  last: { borderBottomLeftRadius: radius.l, borderBottomRightRadius: radius.l },
  line: { height: 1, backgroundColor: colors.line },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    paddingVertical: space.xl,
  },
  looking: { paddingVertical: space.m },
  failed: { paddingVertical: space.m },
  outdated: { paddingBottom: space.l },
  dash: { width: 32, height: 1, backgroundColor: colors.inactiveDot },
});
