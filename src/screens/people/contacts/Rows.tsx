/*
 * Turns loaded data into a scrolling list whose rows, keys and empty state come from the caller.
 * LoadedContent decides when the array reaches the list, and the list passes each item on together
 * with its place.
 */
import { FlatList, StyleSheet } from 'react-native';

import { HeaderDividerOnScroll } from '../../../components/page/HeaderDivider';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { usePull } from './usePull';

interface Props<T> {
  of: ScreenData<T[]>;
  /**
   * Has to be unique within the array, because FlatList uses it to tell rows apart when the data
   * changes.
   */
  keyOf: (item: T) => string;
  renderRow: (item: T, place: { last: boolean }) => React.ReactElement;
  empty: React.ReactElement;
}

/** A list in the order in which it comes. */
export function Rows<T>({ of, keyOf, renderRow, empty }: Props<T>) {
  // Called here and not inside the function below, because hooks have to run in the same order in
  // every render.
  const pull = usePull(of.reload);
  return (
    <LoadedContent screenData={of} skeleton={<ListSkeleton />}>
      {(all) => (
        <HeaderDividerOnScroll>
          <FlatList
            data={all}
            keyExtractor={keyOf}
            renderItem={({ item, index }) => renderRow(item, { last: index === all.length - 1 })}
            refreshControl={<PullToRefresh {...pull} />}
            ListEmptyComponent={empty}
            contentContainerStyle={styles.content}
          />
        </HeaderDividerOnScroll>
      )}
    </LoadedContent>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1, paddingHorizontal: space.l } });
