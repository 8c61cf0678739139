import { useRef } from 'react';
import { StyleSheet, View, type NativeScrollEvent, type PointerEvent } from 'react-native';

import { VirtualList, type VirtualListRef } from '../../platform/view/VirtualList';
import { AppText } from '../base/AppText';
import { HeaderDividerOnScroll } from '../page/HeaderDivider';
import { space } from '../tokens';
import { SideMenu } from './SideMenu';

export interface MenuGroup<T> {
  key: string;
  label: string;
  items: T[];
}

interface Props<T> {
  groups: MenuGroup<T>[];
  selectedKey: string;
  onSelect: (group: string) => void;
  renderItem: (item: T, indexInGroup: number) => React.ReactElement;
  /** Shown below the title of a group without items. */
  emptyText: string;
  /** Space at the end of the list, if something covers the lower edge of the screen. */
  bottomPadding: number;
}

type Row<T> = { group: string; key: string } & (
  { kind: 'label' | 'nothing'; text: string } | { kind: 'item'; item: T; indexInGroup: number }
);

/**
 * Returns the titles and items of all groups as rows of one list. The first group has no title row: the menu already
 * highlights its name.
 */
const buildRows = <T,>(groups: MenuGroup<T>[], emptyText: string): Row<T>[] =>
  groups.flatMap(({ key: group, label, items }, index) => {
    const rows: Row<T>[] = items.map((item, indexInGroup) => ({
      kind: 'item',
      group,
      key: `${group} ${indexInGroup}`,
      item,
      indexInGroup,
    }));
    if (index > 0) rows.unshift({ kind: 'label', group, key: `${group} label`, text: label });
    if (items.length === 0) rows.push({ kind: 'nothing', group, key: `${group} nothing`, text: emptyText });
    return rows;
  });

/** Render rows up to this many points outside the visible area, so that fast scrolling shows no gaps. */
const DRAW_DISTANCE = 1200;

/**
 * A long list of items in groups, with a menu on the left. Selecting a group scrolls the list to it, and scrolling the
 * list selects the visible group.
 */
export function ListWithSideMenu<T>({ groups, selectedKey, onSelect, renderItem, emptyText, bottomPadding }: Props<T>) {
  const list = useRef<VirtualListRef<Row<T>>>(null);
  /**
   * Whether the user has scrolled the list. If it scrolls because of a press in the menu, the pressed group must stay
   * selected.
   */
  const isUserScrolling = useRef(false);
  const rows = buildRows(groups, emptyText);
  const firstRowOf = (group: string) => rows.findIndex((row) => row.group === group);

  const scrollToGroup = (group: string) => {
    isUserScrolling.current = false;
    onSelect(group);
    void list.current?.scrollToIndex({ index: firstRowOf(group), animated: false });
  };
  /**
   * Call this only when the finger moves. If it only touches the list, the user may be pressing an item while the list
   * still scrolls to a group.
   */
  const markUserScrolling = () => {
    isUserScrolling.current = true;
  };
  const markDragging = ({ nativeEvent }: PointerEvent) => nativeEvent.buttons > 0 && markUserScrolling();

  const selectVisibleGroup = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) => {
    if (!isUserScrolling.current) return;
    const { startIndex, endIndex } = list.current!.computeVisibleIndices();
    // Select the group of the top visible row. The last groups can never scroll to the top, so near the end of the
    // list, a lower row decides. At the very end, it is the last visible row.
    const maxOffset = contentSize.height - layoutMeasurement.height;
    const lastScreen = Math.min(maxOffset, layoutMeasurement.height);
    const progress = lastScreen > 0 ? Math.max(0, Math.min(1, 1 - (maxOffset - contentOffset.y) / lastScreen)) : 0;
    const row = rows[Math.round(startIndex + (endIndex - startIndex) * progress)];
    if (row && row.group !== selectedKey) onSelect(row.group);
  };

  return (
    <View style={styles.columns}>
      <SideMenu
        width={80}
        bottomPadding={bottomPadding}
        entries={groups}
        selectedKey={selectedKey}
        onSelect={scrollToGroup}
      />
      <View
        style={styles.list}
        onTouchMove={markUserScrolling}
        {...{ onWheel: markUserScrolling, onKeyDown: markUserScrolling, onPointerMove: markDragging }}
      >
        <HeaderDividerOnScroll>
          <VirtualList
            ref={list}
            data={rows}
            keyExtractor={({ key }) => key}
            getItemType={({ kind }) => kind}
            drawDistance={DRAW_DISTANCE}
            initialScrollIndex={selectedKey === groups[0]?.key ? undefined : firstRowOf(selectedKey)}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => selectVisibleGroup(nativeEvent)}
            contentContainerStyle={{ paddingHorizontal: space.m, paddingBottom: bottomPadding }}
            renderItem={({ item: row }) => {
              if (row.kind === 'item') return renderItem(row.item, row.indexInGroup);
              const isLabel = row.kind === 'label';
              return (
                <AppText
                  kind="small"
                  strong={isLabel}
                  color={isLabel ? 'text' : 'textFaint'}
                  accessibilityRole={isLabel ? 'header' : undefined}
                  style={styles[row.kind]}
                >
                  {row.text}
                </AppText>
              );
            }}
          />
        </HeaderDividerOnScroll>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: 'row' },
  list: { flex: 1 },
  label: { paddingTop: space.l },
  nothing: { paddingVertical: space.l },
});
