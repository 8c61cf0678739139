import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { withoutRepeats } from '../../api/core/fields';
import type { PagedListState } from '../../hooks/usePagedList';
import { useResultAnnouncement } from '../../hooks/useResultAnnouncement';
import { belowField } from '../../platform/view/keepFocus';
import { VirtualList, type VirtualListProps, type VirtualListRef } from '../../platform/view/VirtualList';
import { inThousands } from '../../services/formats/money';
import { PAGES_AT_ONCE } from '../../services/loadAllPages';
import { AppText } from '../base/AppText';
import { Spinner } from '../base/Spinner';
import { BelowHeader } from '../page/BelowHeader';
import { ErrorCard, ErrorState, SignedOutState } from '../page/PageState';
import { PullToRefresh } from '../page/PullToRefresh';
import { CardsSkeleton, ListSkeleton } from '../page/Skeleton';
import { colors, radius, space } from '../tokens';

const GAPS = {
  card: () => <View style={{ height: space.m }} />,
  line: () => <View style={styles.line} />,
  none: undefined,
};

/** Lists that don't come by `usePagedList` tell how they stand in the same words. */
export type ShownList<T> = Omit<PagedListState<T>, 'pages' | 'facts' | 'change' | 'renew'>;

interface Props<T> extends Pick<
  VirtualListProps<T>,
  'renderItem' | 'tabIndex' | 'ListHeaderComponent' | 'onScroll' | 'contentContainerStyle' | 'numColumns' | 'extraData'
> {
  list: ShownList<T>;
  keyOf: (item: T) => string;
  /** Shown when the platform has nothing: an `Empty` that says so in the list's own words. */
  empty: React.ReactElement;
  /** Shown when it did not come, where the usual words don't do. */
  failed?: React.ReactElement;
  /** In the place of the first rows while they are on their way, where they are neither cards nor rows of people. */
  skeleton?: React.ReactElement;
  /** All rows lie in one white card, as they would in a `Card`. */
  inCard?: boolean;
  /** Between rows: cards stand apart, rows have a line between them, or close up. */
  gap?: keyof typeof GAPS;
  /** It is only the foot of a page: when another list takes its place, people stay where they are. */
  staysInPlace?: boolean;
  ref?: React.Ref<PagedListRef<T>>;
}

export type PagedListRef<T> = VirtualListRef<T>;

/** A long list: recycles its rows, loads the next page before the end, and tells how it stands. */
export function PagedList<T>({
  list: given,
  keyOf,
  empty,
  failed,
  inCard,
  gap: wantedGap,
  staysInPlace = false,
  skeleton: ownPale,
  renderItem,
  contentContainerStyle,
  ref,
  ...props
}: Props<T>) {
  // Rows are told apart by their key: with one twice, all behind it would stay blank.
  const list = { ...given, items: withoutRepeats(given.items, keyOf) };
  const gap = wantedGap ?? (inCard ? 'none' : 'card');
  const pale = ownPale ?? (gap === 'card' ? <CardsSkeleton /> : <ListSkeleton />);
  const { measure, height } = useFill(list);
  const subject = useSubject(list, keyOf);
  const own = useRef<VirtualListRef<T>>(null);
  useImperativeHandle(ref, () => own.current!);
  // Another list begins at its top. Its header stays as it is: somebody may be typing there.
  const startAtTop = useEffectEvent((_subject: string) => {
    if (!staysInPlace) own.current?.scrollToOffset({ offset: 0 });
  });
  useEffect(() => startAtTop(subject), [subject]);
  useResultAnnouncement(
    subject,
    list.phase === 'ready' && !isStillBare(list) ? list.items.length : undefined,
    list.more,
  );

  return (
    <BelowHeader>
      <VirtualList
        ref={own}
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
        // A page that did not come is asked for by hand: the end is still in sight, and would ask without end.
        onEndReached={list.incomplete ? undefined : () => list.loadMore()}
        onEndReachedThreshold={0.6}
        // It would hold what is in sight in its place, and the newest rows out of sight above it.
        maintainVisibleContentPosition={{ disabled: true }}
        onLayout={({ nativeEvent }) => measure({ view: nativeEvent.layout.height })}
        onContentSizeChange={(_width, content) => measure({ content })}
        ItemSeparatorComponent={GAPS[gap]}
        ListEmptyComponent={
          // Alone on the page, it stands where the states of all pages do.
          <View style={!props.ListHeaderComponent && { minHeight: Math.max(0, height - 2 * space.m) }}>
            <State list={list} empty={empty} failed={failed} skeleton={pale} />
          </View>
        }
        ListFooterComponent={<Foot list={list} />}
        contentContainerStyle={[styles.content, props.ListHeaderComponent && styles.page, contentContainerStyle]}
        {...belowField}
        {...props}
      />
    </BelowHeader>
  );
}

/** Of the rows that have come the screen shows none, but there may be others: nobody can say that this is all. */
const isStillBare = <T,>({ phase, items, more, loadingMore }: ShownList<T>) =>
  phase === 'ready' && items.length === 0 && (more || loadingMore);

/**
 * What the list is about: another question to the platform, or another search or filter on the phone. The latter tells
 * itself by other rows of the same that has come. People see and hear what is found from its beginning.
 */
function useSubject<T>({ subject, phase, items, loaded }: ShownList<T>, keyOf: (item: T) => string): string {
  const rows = items.map(keyOf).join('\n');
  const last = useRef<{ loaded: unknown; rows: string }>(undefined);
  const [choices, setChoices] = useState(0);
  useEffect(() => {
    if (last.current && last.current.loaded === loaded && last.current.rows !== rows)
      setChoices((before) => before + 1);
    last.current = phase === 'ready' ? { loaded, rows } : undefined;
  }, [phase, loaded, rows]);
  return `${subject} ${choices}`;
}

/** Loads on while the rows don't fill the screen: what can't be scrolled never reaches its end. */
function useFill<T>(list: ShownList<T>) {
  const { items, more, incomplete, loadingMore, loadMore } = list;
  const [heights, setHeights] = useState({ view: 0, content: 0, rows: 0 });
  // What was measured before these rows came, such as the pale ones in their place, says nothing of them.
  const isMeasured = heights.rows === items.length && heights.content > 0;
  const isBare = isStillBare(list);
  const hasRoom = isBare || (isMeasured && heights.content < heights.view);
  const loadOn = useEffectEvent(() => loadMore(isBare ? PAGES_AT_ONCE : 1));
  useEffect(() => {
    if (hasRoom && more && !incomplete && !loadingMore) loadOn();
  }, [hasRoom, more, incomplete, loadingMore]);
  const measure = (changed: { view: number } | { content: number }) =>
    setHeights((old) => ({ ...old, ...changed, ...('content' in changed && { rows: items.length }) }));
  return { measure, height: heights.view };
}

function State<T>({ list, empty, failed, skeleton }: Pick<Props<T>, 'list' | 'empty' | 'failed' | 'skeleton'>) {
  if (list.signedOut) return <SignedOutState />;
  if (list.phase === 'loading') return skeleton;
  if (list.phase === 'failed') return failed ?? <ErrorState message={list.message} onRetry={list.refresh} />;
  if (list.incomplete) return failed ?? <ErrorState message={list.message} onRetry={() => list.loadMore()} />;
  if (!isStillBare(list)) return empty;
  return (
    <>
      {list.lookedThrough !== undefined && list.lookedThrough > 0 && (
        <AppText kind="small" color="textSoft" center style={styles.looking}>
          已查看 {inThousands(String(list.lookedThrough))} 条，正在继续查找…
        </AppText>
      )}
      {skeleton}
    </>
  );
}

function Foot<T>({ list }: Pick<Props<T>, 'list'>) {
  if (list.items.length === 0) return null;
  if (list.loadingMore) {
    return (
      <View accessibilityRole="progressbar" accessibilityLabel="加载中..." style={styles.foot}>
        <Spinner />
        <AppText kind="small" color="textSoft">
          加载中...
        </AppText>
      </View>
    );
  }
  if (list.incomplete) {
    return (
      <View style={styles.failed}>
        <ErrorCard message={list.message} onRetry={() => list.loadMore()} />
      </View>
    );
  }
  if (list.phase !== 'ready' || list.more) return null;
  return (
    <View style={styles.foot}>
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
  // What leads the whole page begins where it does in a `Screen`.
  page: { paddingTop: space.s },
  inCard: { overflow: 'hidden', backgroundColor: colors.card },
  first: { borderTopLeftRadius: radius.l, borderTopRightRadius: radius.l },
  last: { borderBottomLeftRadius: radius.l, borderBottomRightRadius: radius.l },
  line: { height: 1, backgroundColor: colors.line },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    paddingVertical: space.xl,
  },
  looking: { paddingVertical: space.m },
  failed: { paddingVertical: space.m },
  dash: { width: 32, height: 1, backgroundColor: colors.dot },
});
