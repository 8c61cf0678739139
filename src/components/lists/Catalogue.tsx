import { useRef } from 'react';
import { StyleSheet, View, type NativeScrollEvent, type PointerEvent } from 'react-native';

import { VirtualList, type VirtualListRef } from '../../platform/view/VirtualList';
import { AppText } from '../base/AppText';
import { BelowHeader } from '../page/BelowHeader';
import { space } from '../tokens';
import { SideMenu } from './SideMenu';

export interface CatalogueGroup<T> {
  key: string;
  label: string;
  items: T[];
}

interface Props<T> {
  groups: CatalogueGroup<T>[];
  chosen: string;
  onChoose: (group: string) => void;
  /** `place` counts within the group. */
  renderItem: (item: T, place: number) => React.ReactElement;
  /** Stands under a group that is empty. */
  nothing: string;
  /** Room for what floats over the lower end. */
  bottom: number;
}

type Row<T> = { group: string; key: string } & (
  { kind: 'label' | 'nothing'; words: string } | { kind: 'item'; item: T; place: number }
);

/** The first group begins without its name, which is lit beside it. */
const rowsOf = <T,>(groups: CatalogueGroup<T>[], nothing: string): Row<T>[] =>
  groups.flatMap(({ key: group, label, items }, index) => {
    const rows: Row<T>[] = items.map((item, place) => ({ kind: 'item', group, key: `${group} ${place}`, item, place }));
    if (index > 0) rows.unshift({ kind: 'label', group, key: `${group} label`, words: label });
    if (items.length === 0) rows.push({ kind: 'nothing', group, key: `${group} nothing`, words: nothing });
    return rows;
  });

/** Rows are ready this far beyond the edges, so that a quick finger finds none missing. */
const AHEAD = 1200;

/** Hundreds of things in groups: the menu at the left and the one long list at the right lead each other. */
export function Catalogue<T>({ groups, chosen, onChoose, renderItem, nothing, bottom }: Props<T>) {
  const list = useRef<VirtualListRef<Row<T>>>(null);
  /** People move it by themselves. Else it is on its way to the pressed entry, or settles there: that one stays chosen. */
  const inHand = useRef(false);
  const rows = rowsOf(groups, nothing);
  const firstOf = (group: string) => rows.findIndex((row) => row.group === group);

  const goTo = (group: string) => {
    inHand.current = false;
    onChoose(group);
    void list.current?.scrollToIndex({ index: firstOf(group), animated: false });
  };
  /** A mere press opens a dish, while the list may still be settling. */
  const take = () => {
    inHand.current = true;
  };
  const takeDrag = ({ nativeEvent }: PointerEvent) => nativeEvent.buttons > 0 && take();

  const follow = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) => {
    if (!inHand.current) return;
    const { startIndex, endIndex } = list.current!.computeVisibleIndices();
    // The row at the top tells where people are. The last groups never get there: on the last screen, the row that
    // tells moves down to the end.
    const way = contentSize.height - layoutMeasurement.height;
    const lastScreen = Math.min(way, layoutMeasurement.height);
    const share = lastScreen > 0 ? Math.max(0, Math.min(1, 1 - (way - contentOffset.y) / lastScreen)) : 0;
    const row = rows[Math.round(startIndex + (endIndex - startIndex) * share)];
    if (row && row.group !== chosen) onChoose(row.group);
  };

  return (
    <View style={styles.columns}>
      <SideMenu width={80} bottom={bottom} entries={groups} chosen={chosen} onChoose={goTo} />
      <View style={styles.list} onTouchMove={take} {...{ onWheel: take, onKeyDown: take, onPointerMove: takeDrag }}>
        <BelowHeader>
          <VirtualList
            ref={list}
            data={rows}
            keyExtractor={({ key }) => key}
            getItemType={({ kind }) => kind}
            drawDistance={AHEAD}
            initialScrollIndex={chosen === groups[0]?.key ? undefined : firstOf(chosen)}
            scrollEventThrottle={16}
            onScroll={({ nativeEvent }) => follow(nativeEvent)}
            contentContainerStyle={{ paddingHorizontal: space.m, paddingBottom: bottom }}
            renderItem={({ item: row }) => {
              if (row.kind === 'item') return renderItem(row.item, row.place);
              const isLabel = row.kind === 'label';
              return (
                <AppText
                  kind="small"
                  strong={isLabel}
                  color={isLabel ? 'text' : 'textFaint'}
                  accessibilityRole={isLabel ? 'header' : undefined}
                  style={styles[row.kind]}
                >
                  {row.words}
                </AppText>
              );
            }}
          />
        </BelowHeader>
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
