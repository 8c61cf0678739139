import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, ignoreForcedColors, MIN_TOUCH_SIZE, radius, space, type Color } from '../tokens';
import { Badge } from './Badge';

export interface Option<Key extends string> {
  key: Key;
  label: string;
}

interface Props<Key extends string> {
  /** `count` is shown in a badge, such as the number of new friend requests. */
  tabs: readonly (Option<Key> & { count?: number })[];
  selectedKey: Key;
  onSelect: (key: Key) => void;
  /**
   * Set it for the tabs of a whole page: they are as wide as the screen, with a line below. Leave it out for the tabs
   * of a section.
   */
  fullWidth?: boolean;
  /** Text colour of the selected tab. */
  color?: Color;
}

export function Tabs<Key extends string>({ tabs, selectedKey, onSelect, fullWidth, color = 'text' }: Props<Key>) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={[styles.scroll, fullWidth ? styles.background : styles.out]}
      contentContainerStyle={[styles.content, !fullWidth && styles.in]}
    >
      <View
        accessibilityRole="tablist"
        style={[styles.tabs, tabs.length > 4 && styles.many, fullWidth && styles.wideTabs]}
      >
        {tabs.map((tab) => {
          const { key, label, count } = tab;
          const selected = key === selectedKey;
          return (
            <Touchable
              key={key}
              accessibilityRole="tab"
              accessibilityLabel={count ? `${label}，${count}` : label}
              aria-selected={selected}
              style={[styles.tab, fullWidth && styles.wideTab, fullWidth && 'count' in tab && styles.counted]}
              onPress={() => onSelect(key)}
            >
              <View>
                <AppText
                  kind={selected && !fullWidth ? 'title' : 'body'}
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
              {selected && <View style={[styles.line, fullWidth && styles.wideLine]} />}
            </Touchable>
          );
        })}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0 },
  // Lies over the divider that the list below draws when it is scrolled, so that only one line is visible.
  background: { zIndex: 1, marginBottom: -1, borderBottomWidth: 1, borderBottomColor: colors.line },
  content: { flexGrow: 1 },
  // Lets the tabs scroll up to the edges of the screen, beyond the section's margins.
  out: { marginHorizontal: -space.l },
  in: { paddingHorizontal: space.l },
  tabs: { flexGrow: 1, flexDirection: 'row', gap: space.xxl },
  // With this gap, five tabs fit on a phone.
  many: { gap: space.xl },
  wideTabs: { gap: 0, paddingHorizontal: space.s },
  tab: {
    minWidth: MIN_TOUCH_SIZE - space.m,
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
  },
  wideTab: { flexGrow: 1, height: 48, paddingHorizontal: space.s },
  // Reserves room for the badge.
  counted: { marginRight: space.l },
  // Doesn't take up room in the layout: the count may arrive later and must not move the label.
  count: { position: 'absolute', left: '100%', height: '100%', justifyContent: 'center', paddingLeft: space.xs },
  line: {
    ...ignoreForcedColors,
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
