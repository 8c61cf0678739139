/*
 * Lays out a filterable list of items that can be removed: a header with a link to clear it, a row
 * of chips and the list itself. The page holds neither the items nor the filter. The calling
 * screen passes in both, is told when a chip is pressed, and draws the content of each row. What
 * the page adds is the dimming of rows that are being removed, the loading indicators and the
 * texts for an empty list.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { Id } from '../../api/core/fields';
import { Chip, ChipRow } from '../../components/controls/Chip';
import type { Option } from '../../components/controls/Tabs';
import { HeaderLink } from '../../components/controls/TextLink';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ListSkeleton } from '../../components/page/Skeleton';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import type { ItemList } from './useItemList';

export type ItemKind = 'all' | 'shop' | 'video';

/**
 * The order here is the order of the chips. The labels are used a second time in the hint for an
 * empty filter, so 视频 and the item name 浏览记录 give 暂无视频浏览记录.
 */
const KINDS: Option<ItemKind>[] = [
  { key: 'all', label: '全部' },
  { key: 'shop', label: '店铺' },
  { key: 'video', label: '视频' },
];

interface Props<T> {
  title: string;
  kind: ItemKind;
  onKindChange: (kind: ItemKind) => void;
  list: ItemList<T>;
  /** Texts for an empty list. `itemName` is used if a filter is selected, as in 暂无店铺收藏 (no favorite shops). */
  empty: { title: string; hint: string; itemName: string };
  /** Called by the button 清空 (clear all). Leave it out if the list is empty. */
  onClear?: () => void;
  /** Whether items are being removed. The button 清空 (clear all) is disabled then. */
  busy: boolean;
  /**
   * Draws the content of a row only. The page wraps it in the view that dims it and blocks
   * touches.
   */
  renderItem: (item: T) => React.ReactElement;
}

/** Page for favorites and for the history: a list that can be filtered by type. */
export function ItemsPage<T extends { id: Id }>({
  title,
  kind,
  onKindChange,
  list,
  empty,
  onClear,
  busy,
  renderItem,
}: Props<T>) {
  const navigation = useAppNavigation();
  // The assertion holds because KINDS has an entry for every ItemKind. A new kind must be added
  // there too, or this line throws when it is selected.
  const { label } = KINDS.find(({ key }) => key === kind)!;
  const browseAction = { label: '去逛逛', onPress: () => navigation.navigate('MainTabs', { screen: 'Home' }) };
  // Loading has two looks. If there are already items, a small spinner floats above them and lets
  // touches through. If there are none, a skeleton covers the list, so that the empty state isn't
  // seen before the result is known. The link 清空 is hidden in both cases.
  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <ScreenHeader
          transparent
          title={title}
          right={onClear && !list.isLoading && <HeaderLink label="清空" disabled={busy} onPress={onClear} />}
        />
      }
    >
      <View style={styles.kinds}>
        <ChipRow>
          {KINDS.map((each) => (
            <Chip
              key={each.key}
              label={each.label}
              selected={each.key === kind}
              onPress={() => onKindChange(each.key)}
            />
          ))}
        </ChipRow>
      </View>
      <View style={styles.list}>
        <PagedListView
          list={list}
          keyOf={({ id }) => String(id)}
          gap="line"
          extraData={list.removingIds}
          renderItem={({ item }) => {
            // While an item is being removed, its row ignores touches, so it can't be opened or
            // removed a second time. The set of ids is also passed as extraData, because the items
            // themselves don't change when a removal starts.
            const isLeaving = list.removingIds.has(item.id);
            return (
              <View pointerEvents={isLeaving ? 'none' : 'auto'} style={isLeaving && styles.leaving}>
                {renderItem(item)}
              </View>
            );
          }}
          skeleton={<ListSkeleton withImages />}
          empty={
            <EmptyState
              title={empty.title}
              hint={kind === 'all' ? empty.hint : `暂无${label}${empty.itemName}`}
              action={browseAction}
            />
          }
          contentContainerStyle={styles.rows}
        />
        {list.isLoading &&
          (list.items.length > 0 ? (
            <View pointerEvents="none" style={styles.turning}>
              <ActivityIndicator accessibilityLabel="加载中..." color={colors.accent} />
            </View>
          ) : (
            <View style={styles.cover}>
              <ListSkeleton withImages />
            </View>
          ))}
      </View>
    </Screen>
  );
}

/**
 * The spinner and the cover are positioned within `list`, which fills the space below the chips.
 * The chips therefore stay visible and usable during loading.
 */
const styles = StyleSheet.create({
  kinds: { paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  list: { flex: 1 },
  rows: { paddingTop: 0 },
  leaving: { opacity: 0.5 },
  // This spinner doesn't cover the old items, so the user can still use them.
  turning: {
    position: 'absolute',
    top: space.s,
    alignSelf: 'center',
    padding: space.s,
    borderRadius: radius.full,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  cover: { ...StyleSheet.absoluteFill, paddingHorizontal: space.l, backgroundColor: colors.card },
});
