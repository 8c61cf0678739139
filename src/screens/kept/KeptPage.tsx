/*
 * Lays out a page of kept things: a header, chips to choose the kind, and the list itself. It
 * holds no state of its own: the caller owns the kind, the list and the removal, and draws each
 * entry through `renderItem`. What the page adds is how entries look while they are leaving, and
 * what covers the list during a lookup.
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
import type { KeptList } from './useKeptList';

/**
 * `History` compares the kind with the type of each visit, so 'shop' and 'video' must be spelled
 * like those types.
 */
export type Kind = 'all' | 'shop' | 'video';

/**
 * The chips appear in this order. Each `Kind` needs an entry here, because the page looks up its
 * label without a check.
 */
const KINDS: Option<Kind>[] = [
  { key: 'all', label: '全部' },
  { key: 'shop', label: '店铺' },
  { key: 'video', label: '视频' },
];

interface Props<T> {
  title: string;
  kind: Kind;
  onKind: (kind: Kind) => void;
  /**
   * Its items must already match `kind`: the page doesn't filter them. `History` passes its list
   * with the items replaced by the filtered ones.
   */
  list: KeptList<T>;
  /** What is missing when there is nothing, and what to do about it. */
  empty: { title: string; hint: string; of: string };
  /** Left out while there is nothing to clear. */
  onClear?: () => void;
  /** Something is being removed: whoever wants to clear all waits for it. */
  busy: boolean;
  renderItem: (item: T) => React.ReactElement;
}

/** What people find again: marks and visits, by kind. */
export function KeptPage<T extends { id: Id }>({
  title,
  kind,
  onKind,
  list,
  empty,
  onClear,
  busy,
  renderItem,
}: Props<T>) {
  const navigation = useAppNavigation();
  // The label completes the hint of an empty list: 'shop' with '浏览记录' gives '暂无店铺浏览记录'. For 'all',
  // the caller's own hint is shown.
  const { label } = KINDS.find(({ key }) => key === kind)!;
  const lookAround = { label: '去逛逛', onPress: () => navigation.navigate('MainTabs', { screen: 'Home' }) };
  // During a lookup, the link to clear the list is hidden. If there are rows, they stay usable
  // under a small spinner that lets touches through. If there are none, a skeleton covers the
  // list, so the page doesn't claim to be empty before the lookup has ended.
  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <ScreenHeader
          transparent
          title={title}
          right={onClear && !list.lookingUp && <HeaderLink label="清空" disabled={busy} onPress={onClear} />}
        />
      }
    >
      <View style={styles.kinds}>
        <ChipRow>
          {KINDS.map((each) => (
            <Chip key={each.key} label={each.label} selected={each.key === kind} onPress={() => onKind(each.key)} />
          ))}
        </ChipRow>
      </View>
      <View style={styles.list}>
        <PagedListView
          list={list}
          keyOf={({ id }) => String(id)}
          gap="line"
          extraData={list.leaving}
          renderItem={({ item }) => {
            // An entry that is leaving is dimmed and ignores touches, so it can't be opened or
            // removed a second time. The set is also passed as `extraData`, because it can change
            // while the items stay the same.
            const isLeaving = list.leaving.has(item.id);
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
              hint={kind === 'all' ? empty.hint : `暂无${label}${empty.of}`}
              action={lookAround}
            />
          }
          contentContainerStyle={styles.rows}
        />
        {list.lookingUp &&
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
 * `turning` and `cover` are positioned within `list`, and come after the rows to be drawn above
 * them. `cover` needs its background, or the empty state would show through the skeleton.
 */
const styles = StyleSheet.create({
  kinds: { paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  list: { flex: 1 },
  rows: { paddingTop: 0 },
  leaving: { opacity: 0.5 },
  // What was there before stays, and can be used.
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
