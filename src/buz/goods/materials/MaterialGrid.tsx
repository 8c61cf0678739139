import { StyleSheet, View } from 'react-native';

import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { radius, space } from '../../../components/tokens';
import { useSinglePageList, type ListData } from '../../../hooks/useSinglePageList';
import { findMaterials, type MaterialItem } from './materialItem';
import { MaterialTile } from './MaterialTile';

export interface GridProps {
  /** What is searched for, in which category. */
  words: string;
  category: string;
  onClearFilter: () => void;
  /** Undefined where pictures are only looked at. */
  selected?: string[];
  onSelect: (url: string) => void;
}

interface Props extends GridProps {
  of: ListData;
  items: MaterialItem[];
  empty: { title: string; hint?: string };
  favoriteOf?: (item: MaterialItem) => { on?: boolean };
  onAct: (item: MaterialItem) => Promise<void>;
}

const keyOf = ({ id }: MaterialItem) => id;

/** Pictures in two columns. */
export function MaterialGrid({
  of,
  items,
  words,
  category,
  onClearFilter,
  selected,
  onSelect,
  empty,
  favoriteOf,
  onAct,
}: Props) {
  const list = useSinglePageList(of, findMaterials(items, words));
  const isFiltered = words !== '' || category !== 'all';
  return (
    <PagedListView
      list={list}
      keyOf={keyOf}
      numColumns={2}
      gap="none"
      skeleton={PALE_GRID}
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
        // The list gives its places to other pictures, which must not find them busy.
        <MaterialTile
          key={item.id}
          item={item}
          selected={selected?.includes(item.url)}
          favorite={favoriteOf?.(item)}
          onPress={() => onSelect(item.url)}
          onAct={() => onAct(item)}
        />
      )}
    />
  );
}

/** In the place of the pictures. */
export const PALE_GRID = (
  <Skeleton>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
      {[1, 1, 0.7, 0.7, 0.4, 0.4].map((opacity, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- they have nothing but their place
        <View key={index} style={{ width: '50%', padding: space.s, opacity }}>
          <SkeletonBlock onPage width="100%" height={160} borderRadius={radius.m} />
        </View>
      ))}
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({ content: { paddingTop: space.xs, paddingHorizontal: space.s } });
