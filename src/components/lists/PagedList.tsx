import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { PagedListState } from '../../hooks/usePagedList';
import { AppText } from '../base/AppText';
import { Failed, FailedCard, Loading } from '../page/PageState';
import { PullToRefresh } from '../page/PullToRefresh';
import { colors, space } from '../tokens';

const GAPS = {
  card: () => <View style={{ height: space.m }} />,
  none: undefined,
};

interface Props<T> extends Pick<
  FlashListProps<T>,
  'renderItem' | 'ListHeaderComponent' | 'onScroll' | 'contentContainerStyle'
> {
  list: PagedListState<T>;
  keyOf: (item: T) => string;
  /** Shown when the server has nothing: an `Empty` that says so in the list's own words. */
  empty: React.ReactElement;
  /** Between rows: cards stand apart, lines close up. */
  gap?: keyof typeof GAPS;
  ref?: React.Ref<FlashListRef<T>>;
}

/** A long list: recycles its rows, loads the next page before the end, and tells how it stands. */
export function PagedList<T>({ list, keyOf, empty, gap = 'card', contentContainerStyle, ...props }: Props<T>) {
  return (
    <FlashList
      data={list.items}
      keyExtractor={keyOf}
      refreshControl={<PullToRefresh refreshing={list.refreshing} onRefresh={list.refresh} />}
      // A page that did not come is asked for by hand: the end is still in sight, and would ask without end.
      onEndReached={list.incomplete ? undefined : list.loadMore}
      onEndReachedThreshold={0.6}
      ItemSeparatorComponent={GAPS[gap]}
      ListEmptyComponent={<State list={list} empty={empty} />}
      ListFooterComponent={<Foot list={list} />}
      contentContainerStyle={[styles.content, contentContainerStyle]}
      {...props}
    />
  );
}

function State<T>({ list, empty }: Pick<Props<T>, 'list' | 'empty'>) {
  if (list.phase === 'loading') return <Loading />;
  if (list.phase === 'failed') return <Failed message={list.message} onRetry={list.refresh} />;
  return empty;
}

function Foot<T>({ list }: Pick<Props<T>, 'list'>) {
  if (list.loadingMore) return <ActivityIndicator color={colors.accent} style={styles.foot} />;
  if (list.incomplete) {
    return (
      <View style={styles.foot}>
        <FailedCard message={list.message} onRetry={list.loadMore} />
      </View>
    );
  }
  const complete = list.phase === 'ready' && list.items.length > 0 && list.items.length >= list.total;
  return complete ? (
    <AppText kind="small" color="textFaint" center style={styles.foot}>
      没有更多了
    </AppText>
  ) : null;
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: space.l, paddingVertical: space.m },
  foot: { paddingVertical: space.xl },
});
