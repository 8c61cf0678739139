/*
 * Draws a vertical tab list and, when the selected key changes, scrolls so that its entry sits
 * about a third of the way down. The caller owns the selection: a press only reports the key
 * through `onSelect`, and the highlight moves once `selectedKey` comes back changed. Layout
 * callbacks store the menu's height and the top of each entry in refs, which the scroll effect
 * reads later, so measuring causes no render.
 */
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, space } from '../tokens';

interface Props<Key extends string> {
  entries: readonly { key: Key; label: string }[];
  selectedKey: Key;
  onSelect: (key: Key) => void;
  width?: number;
  textKind?: 'small' | 'body';
  /** Space at the end of the menu, if something covers the lower edge of the screen. */
  bottomPadding?: number;
}

/** A menu on the left of a long list, such as product categories. It always scrolls to the selected entry. */
export function SideMenu<Key extends string>({
  entries,
  selectedKey,
  onSelect,
  width = 92,
  textKind = 'small',
  bottomPadding = 0,
}: Props<Key>) {
  const menu = useRef<ScrollViewInstance>(null);
  const height = useRef(0);
  // Tops are relative to the `tablist` view. It starts at the very top of the scroll content, so
  // they serve as scroll offsets unchanged; padding above it would shift them.
  const entryTops = useRef(new Map<Key, number>());
  useEffect(() => {
    const top = entryTops.current.get(selectedKey);
    // An entry without a measured top is skipped. With a height of 600, a top of 500 scrolls to
    // 300, while a top of 100 gives -100, which is raised to 0.
    if (top !== undefined) menu.current?.scrollTo({ y: Math.max(0, top - height.current / 3) });
  }, [selectedKey]);

  return (
    <ScrollView
      ref={menu}
      showsVerticalScrollIndicator={false}
      style={[styles.menu, { width }]}
      contentContainerStyle={{ paddingBottom: bottomPadding }}
      onLayout={({ nativeEvent }) => {
        height.current = nativeEvent.layout.height;
      }}
    >
      <View accessibilityRole="tablist">
        {entries.map(({ key, label }) => {
          const selected = key === selectedKey;
          return (
            <Touchable
              key={key}
              accessibilityRole="tab"
              accessibilityLabel={label}
              aria-selected={selected}
              pressEffect="card"
              style={[styles.entry, selected && styles.chosen]}
              onPress={() => onSelect(key)}
              onLayout={({ nativeEvent }) => entryTops.current.set(key, nativeEvent.layout.y)}
            >
              {selected && <View style={styles.mark} />}
              <AppText kind={textKind} center strong={selected} color={selected ? 'accentText' : 'textSoft'}>
                {label}
              </AppText>
            </Touchable>
          );
        })}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  menu: { flexGrow: 0, flexShrink: 0, backgroundColor: colors.background },
  entry: { minHeight: 56, justifyContent: 'center', paddingVertical: space.m, paddingHorizontal: space.xs },
  chosen: { backgroundColor: colors.card },
  mark: {
    position: 'absolute',
    left: 0,
    top: space.l,
    bottom: space.l,
    width: 4,
    borderTopRightRadius: 2,
    borderBottomRightRadius: 2,
    backgroundColor: colors.accent,
  },
});
