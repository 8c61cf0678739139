/*
 * Shows one column of named rows below a heading with their number and an optional search button.
 * The parent owns the rows and the selected key: a tap is only reported through `onTap`, and the
 * mark moves once the parent passes another key. The column itself keeps its measured height,
 * which it needs to bring the selected row to the middle.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, space, TOUCH_SIZE } from '../tokens';

/** All rows are equally high, so that the chosen one can be shown without measuring those above it. */
const ROW_HEIGHT = 48;
/**
 * Wait before the list scrolls to the selected row. A new place or height within this time starts
 * the wait again, so quick changes end in a single scroll.
 */
const SETTLE_MS = 150;

interface ColumnRow {
  /** Two may bear the same name. */
  key: string;
  name: string;
}

interface Props {
  title: string;
  rows: ColumnRow[];
  /** In the place of rows. */
  empty?: string;
  /**
   * The key of the chosen row, not its name.
   */
  selected: string;
  /** For those that can be searched. */
  search?: { label: string; isOpen: boolean; onPress: () => void };
  onTap: (row: ColumnRow) => void;
}

/** One of the columns in which people go from the general to the particular. */
export function RegionColumnList({ title, rows, empty, selected, search, onTap }: Props) {
  const list = useRef<ScrollViewInstance>(null);
  const [height, setHeight] = useState(0);
  // This is -1 if no row has the selected key, for example after the parent has filtered it out.
  // The list then isn't scrolled to any row.
  const place = rows.findIndex(({ key }) => key === selected);

  // One string, so that the effect compares the content: a new `rows` array with the same names
  // doesn't send the list back to the top.
  const names = rows.map(({ name }) => name).join();
  const startAtTop = useEffectEvent((_names: string) => list.current?.scrollTo({ y: 0, animated: false }));
  useEffect(() => startAtTop(names), [names]);
  useEffect(() => {
    // The height is 0 until `onLayout` has reported it, and without it the middle is unknown.
    if (place < 0 || height === 0) return undefined;
    const timer = setTimeout(() => {
      // Aligns the middle of the row with the middle of the list. In a list 480 high, the row at
      // index 10 gives 480 - 216 = 264, while index 2 gives 96 - 216 = -120, which is raised to 0.
      list.current?.scrollTo({ y: Math.max(0, place * ROW_HEIGHT - (height - ROW_HEIGHT) / 2), animated: false });
    }, SETTLE_MS);
    return () => clearTimeout(timer);
  }, [place, height]);

  return (
    <View style={styles.column}>
      <View style={styles.head}>
        <AppText kind="small" strong numberOfLines={1} style={styles.fill}>
          {title} ({rows.length})
        </AppText>
        {search && (
          <IconButton
            name="xsousuo"
            size={18}
            color={search.isOpen ? 'accent' : 'textSoft'}
            label={search.label}
            style={styles.search}
            onPress={search.onPress}
          />
        )}
      </View>
      {rows.length === 0 && empty && (
        <AppText kind="small" color="textFaint" center style={styles.empty}>
          {empty}
        </AppText>
      )}
      <ScrollView
        ref={list}
        keyboardShouldPersistTaps="handled"
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      >
        {rows.map((row) => {
          const { key, name } = row;
          const isSelected = key === selected;
          return (
            <Touchable
              key={key}
              accessibilityLabel={name}
              chosen={isSelected}
              feel="background"
              style={[styles.row, isSelected && styles.selected]}
              onPress={() => onTap(row)}
            >
              <AppText strong={isSelected} numberOfLines={1} style={styles.fill}>
                {name}
              </AppText>
              {isSelected && <Icon name="check" size={16} color="ink" />}
            </Touchable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, borderLeftWidth: 1, borderLeftColor: colors.line },
  head: { height: TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', paddingLeft: space.m },
  fill: { flex: 1 },
  // Its drawing stands nearer to the words than to the edge of what is pressed.
  search: { marginLeft: -space.m },
  empty: { padding: space.l },
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.m,
    paddingRight: space.s,
  },
  selected: { backgroundColor: colors.lit },
});
