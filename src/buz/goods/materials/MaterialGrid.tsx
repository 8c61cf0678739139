/*
 * Renders a two-column list of tiles from items that the caller has loaded. The search text is
 * applied here, just before the items enter the paged list, while the category only influences
 * which empty state appears. Taps and tile actions go back to the caller through callbacks, so the
 * grid itself keeps no selection.
 */
import { StyleSheet, View } from 'react-native';

import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { radius, space } from '../../../components/tokens';
import { useDataAsPagedList, type ListData } from '../../../hooks/useDataAsPagedList';
import { filterMaterials, type MaterialItem } from './materialItem';
import { MaterialTile } from './MaterialTile';

export interface MaterialGridProps {
  searchText: string;
  category: string;
  onClearFilter: () => void;
  /** Urls of the selected images. Undefined if the user can't select any. */
  selected?: string[];
  /**
   * Receives the url, not the id, since the selection is a list of urls.
   */
  onSelect: (url: string) => void;
}

interface Props extends MaterialGridProps {
  listData: ListData;
  /**
   * The items before the text search. Those of other categories must already be left out, because
   * the grid doesn't remove them.
   */
  items: MaterialItem[];
  /**
   * Shown only if no filter is active; otherwise the grid offers to clear the filter.
   */
  empty: { title: string; hint?: string };
  getFavorite?: (item: MaterialItem) => { isFavorite?: boolean };
  onAction: (item: MaterialItem) => Promise<void>;
}

const keyOf = ({ id }: MaterialItem) => id;

/** Shows materials, which are images for product pages, in two columns. */
export function MaterialGrid({
  listData,
  items,
  searchText,
  category,
  onClearFilter,
  selected,
  onSelect,
  empty,
  getFavorite,
  onAction,
}: Props) {
  const list = useDataAsPagedList(listData, filterMaterials(items, searchText));
  // The text 'all' must stay equal to `ALL_CATEGORIES` in MaterialLibrary. If they differed, an
  // empty library without filters would offer to clear them.
  const isFiltered = searchText !== '' || category !== 'all';
  // The selection isn't part of the list's rows, so it is also passed as `extraData`. React Native
  // lists use that prop to notice changes outside their data.
  return (
    <PagedListView
      list={list}
      keyOf={keyOf}
      numColumns={2}
      gap="none"
      skeleton={MATERIAL_GRID_SKELETON}
      extraData={selected}
      contentContainerStyle={styles.content}
      empty={
        isFiltered ? (
          <EmptyState title="未找到相关素材" action={{ label: '清除筛选', onPress: onClearFilter }} />
        ) : (
          <EmptyState {...empty} />
        )
      }
      renderItem={({ item }) => (
        // The list reuses its tiles for other images. The `key` resets the busy state of the buttons.
        <MaterialTile
          key={item.id}
          item={item}
          selected={selected?.includes(item.url)}
          favorite={getFavorite?.(item)}
          onPress={() => onSelect(item.url)}
          onAction={() => onAction(item)}
        />
      )}
    />
  );
}

/**
 * Six blocks of half the width form three rows that fade from 1 to 0.4. MaterialLibrary shows the
 * same skeleton while the account loads.
 */
export const MATERIAL_GRID_SKELETON = (
  <Skeleton>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
      {[1, 1, 0.7, 0.7, 0.4, 0.4].map((opacity, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- the blocks are static and have no ids
        <View key={index} style={{ width: '50%', padding: space.s, opacity }}>
          <SkeletonBlock onPage width="100%" height={160} borderRadius={radius.m} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/**
 * MaterialLibrary repeats these paddings around the skeleton, so change both together to keep the
 * content from jumping.
 */
const styles = StyleSheet.create({ content: { paddingTop: space.xs, paddingHorizontal: space.s } });
