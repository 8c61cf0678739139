import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, space } from '../tokens';

/** All rows have the same height, so that the list can scroll to the selected row without measuring the others. */
const ROW_HEIGHT = 48;
const SCROLL_DELAY_MS = 150;

interface ColumnRow {
  /** Identifies the row, since two rows may have the same name. */
  key: string;
  name: string;
}

interface Props {
  title: string;
  rows: ColumnRow[];
  /** Text that is shown if there are no rows. */
  empty?: string;
  selected: string;
  /** Adds a search button to the header of the column. */
  search?: { label: string; isOpen: boolean; onPress: () => void };
  onTap: (row: ColumnRow) => void;
}

/** One column of a picker with several levels, such as provinces, cities and districts. */
export function PickerColumn({ title, rows, empty, selected, search, onTap }: Props) {
  const list = useRef<ScrollViewInstance>(null);
  const [height, setHeight] = useState(0);
  const selectedIndex = rows.findIndex(({ key }) => key === selected);

  const names = rows.map(({ name }) => name).join();
  const startAtTop = useEffectEvent((_names: string) => list.current?.scrollTo({ y: 0, animated: false }));
  useEffect(() => startAtTop(names), [names]);
  useEffect(() => {
    if (selectedIndex < 0 || height === 0) return undefined;
    const timer = setTimeout(() => {
      list.current?.scrollTo({
        y: Math.max(0, selectedIndex * ROW_HEIGHT - (height - ROW_HEIGHT) / 2),
        animated: false,
      });
    }, SCROLL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [selectedIndex, height]);

  return (
    <View style={styles.column}>
      <View style={styles.header}>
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
              selected={isSelected}
              pressEffect="background"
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
  header: { height: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', paddingLeft: space.m },
  fill: { flex: 1 },
  // The touch area is larger than the icon: move the icon closer to the title.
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
