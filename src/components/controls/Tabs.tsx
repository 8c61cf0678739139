import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, ownColors, radius, space, TOUCH_SIZE, type Color } from '../tokens';
import { Badge } from './Badge';

export interface Choice<Key extends string> {
  key: Key;
  label: string;
}

interface Props<Key extends string> {
  /** `count` tells how many things wait there. */
  tabs: readonly (Choice<Key> & { count?: number })[];
  chosen: Key;
  onChoose: (key: Key) => void;
  /** As wide as the screen, with a line below: the parts of the whole page. Otherwise those of a section. */
  wide?: boolean;
  /** Of the chosen one's words. */
  color?: Color;
}

/** The parts of a page that take turns in the same place. */
export function Tabs<Key extends string>({ tabs, chosen, onChoose, wide, color = 'text' }: Props<Key>) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.scroll, wide ? styles.ground : styles.out]}
      contentContainerStyle={[styles.content, !wide && styles.in]}
    >
      <View accessibilityRole="tablist" style={[styles.tabs, tabs.length > 4 && styles.many, wide && styles.wideTabs]}>
        {tabs.map((tab) => {
          const { key, label, count } = tab;
          const selected = key === chosen;
          return (
            <Touchable
              key={key}
              accessibilityRole="tab"
              accessibilityLabel={count ? `${label}，${count}` : label}
              aria-selected={selected}
              style={[styles.tab, wide && styles.wideTab, wide && 'count' in tab && styles.counted]}
              onPress={() => onChoose(key)}
            >
              <View>
                <AppText
                  kind={selected && !wide ? 'title' : 'body'}
                  strong={selected}
                  color={selected ? color : 'textSoft'}
                  numberOfLines={1}
                >
                  {label}
                </AppText>
                <View style={styles.count}>
                  <Badge count={count} />
                </View>
              </View>
              {selected && <View style={[styles.line, wide && styles.wideLine]} />}
            </Touchable>
          );
        })}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0 },
  // Its line is also that of what scrolls below it.
  ground: { zIndex: 1, marginBottom: -1, borderBottomWidth: 1, borderBottomColor: colors.line },
  content: { flexGrow: 1 },
  // Those that have no room run out to the edge of the screen.
  out: { marginHorizontal: -space.l },
  in: { paddingHorizontal: space.l },
  tabs: { flexGrow: 1, flexDirection: 'row', gap: space.xxl },
  // So that five stand side by side on a phone.
  many: { gap: space.xl },
  wideTabs: { gap: 0, paddingHorizontal: space.s },
  tab: {
    minWidth: TOUCH_SIZE - space.m,
    height: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
  },
  wideTab: { flexGrow: 1, height: 48, paddingHorizontal: space.s },
  // Room for how many wait there.
  counted: { marginRight: space.l },
  // It may come later than the words, which keep their place.
  count: { position: 'absolute', left: '100%', height: '100%', justifyContent: 'center', paddingLeft: space.xs },
  line: {
    ...ownColors,
    position: 'absolute',
    bottom: 2,
    alignSelf: 'center',
    width: 20,
    height: 4,
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
  wideLine: { bottom: 0, width: 28 },
});
