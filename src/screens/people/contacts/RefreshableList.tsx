/*
 * Draws an array that a screen loads as one scrolling list and leaves the look of the rows to the
 * caller. LoadableContent receives the loading state and a skeleton, and passes the array on to
 * the list. A pull calls the reload of the same screenData, so fresh rows arrive by the same path
 * as the first ones.
 */
import { FlatList, StyleSheet } from 'react-native';

import { HeaderDividerOnScroll } from '../../../components/page/HeaderDivider';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { usePullToRefresh } from './usePullToRefresh';

interface Props<T> {
  screenData: ScreenData<T[]>;
  keyOf: (item: T) => string;
  /**
   * The place is worked out from the array being drawn: with 3 items, only index 2 gets isLast
   * true.
   */
  renderRow: (item: T, place: { isLast: boolean }) => React.ReactElement;
  empty: React.ReactElement;
}

/** Shows a list after it has loaded, with pull to refresh. Keeps the order of the data. */
export function RefreshableList<T>({ screenData, keyOf, renderRow, empty }: Props<T>) {
  const pull = usePullToRefresh(screenData.reload);
  return (
    <LoadableContent screenData={screenData} skeleton={<ListSkeleton />}>
      {(all) => (
        <HeaderDividerOnScroll>
          <FlatList
            data={all}
            keyExtractor={keyOf}
            renderItem={({ item, index }) => renderRow(item, { isLast: index === all.length - 1 })}
            refreshControl={<PullToRefresh {...pull} />}
            ListEmptyComponent={empty}
            contentContainerStyle={styles.content}
          />
        </HeaderDividerOnScroll>
      )}
    </LoadableContent>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1, paddingHorizontal: space.l } });
