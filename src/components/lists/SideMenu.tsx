import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, space } from '../tokens';

interface Props<Key extends string> {
  entries: readonly { key: Key; label: string }[];
  chosen: Key;
  onChoose: (key: Key) => void;
  width?: number;
  words?: 'small' | 'body';
  /** Room for what floats over its lower end. */
  bottom?: number;
}

/** The groups of a long catalogue, at its left; the chosen one joins the page beside it, and is always in sight. */
export function SideMenu<Key extends string>({
  entries,
  chosen,
  onChoose,
  width = 92,
  words = 'small',
  bottom = 0,
}: Props<Key>) {
  const menu = useRef<ScrollViewInstance>(null);
  const height = useRef(0);
  const tops = useRef(new Map<Key, number>());
  useEffect(() => {
    const top = tops.current.get(chosen);
    if (top !== undefined) menu.current?.scrollTo({ y: Math.max(0, top - height.current / 3) });
  }, [chosen]);

  return (
    <ScrollView
      ref={menu}
      showsVerticalScrollIndicator={false}
      style={[styles.menu, { width }]}
      contentContainerStyle={{ paddingBottom: bottom }}
      onLayout={({ nativeEvent }) => {
        height.current = nativeEvent.layout.height;
      }}
    >
      <View accessibilityRole="tablist">
        {entries.map(({ key, label }) => {
          const selected = key === chosen;
          return (
            <Touchable
              key={key}
              accessibilityRole="tab"
              accessibilityLabel={label}
              aria-selected={selected}
              feel="card"
              style={[styles.entry, selected && styles.chosen]}
              onPress={() => onChoose(key)}
              onLayout={({ nativeEvent }) => tops.current.set(key, nativeEvent.layout.y)}
            >
              {selected && <View style={styles.mark} />}
              <AppText kind={words} center strong={selected} color={selected ? 'accentText' : 'textSoft'}>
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
