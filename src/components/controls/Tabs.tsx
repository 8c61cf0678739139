import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';

interface Props<Key extends string> {
  tabs: readonly { key: Key; label: string }[];
  chosen: Key;
  onChoose: (key: Key) => void;
}

/** The parts of a page that take turns in the same place. */
export function Tabs<Key extends string>({ tabs, chosen, onChoose }: Props<Key>) {
  return (
    <View accessibilityRole="tablist" style={styles.tabs}>
      {tabs.map(({ key, label }) => {
        const selected = key === chosen;
        return (
          <Touchable
            key={key}
            accessibilityRole="tab"
            accessibilityLabel={label}
            aria-selected={selected}
            style={styles.tab}
            onPress={() => onChoose(key)}
          >
            <AppText strong={selected} color={selected ? 'accentText' : 'textSoft'} numberOfLines={1}>
              {label}
            </AppText>
            <View style={[styles.line, selected && styles.selected]} />
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', paddingHorizontal: space.l },
  tab: { flex: 1, height: TOUCH_SIZE, alignItems: 'center', justifyContent: 'center' },
  line: { position: 'absolute', bottom: 0, width: 24, height: 3, borderRadius: radius.full },
  selected: { backgroundColor: colors.accent },
});
