import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, space } from '../tokens';

interface Props<Key extends string> {
  entries: readonly { key: Key; label: string }[];
  chosen: Key;
  onChoose: (key: Key) => void;
}

/** The groups of a long catalogue, at its left; the chosen one joins the page beside it. */
export function SideMenu<Key extends string>({ entries, chosen, onChoose }: Props<Key>) {
  return (
    <ScrollView showsVerticalScrollIndicator={false} style={styles.menu}>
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
            >
              {selected && <View style={styles.mark} />}
              <AppText kind="small" center strong={selected} color={selected ? 'accentText' : 'textSoft'}>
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
  menu: { flexGrow: 0, width: 92, backgroundColor: colors.sunken },
  entry: { minHeight: 53, justifyContent: 'center', paddingVertical: space.m, paddingHorizontal: space.s },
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
