import { ScrollView, StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, space, TOUCH_SIZE } from '../tokens';
import { Beside, Layer } from './Layer';

const GREATEST_HEIGHT = 400;

/** One thing that a list can be narrowed or ordered by. The first option is how it starts. */
export interface Filter {
  /** Heads the panel: what is being chosen. */
  title: string;
  options: FilterOption[];
  /** The key of the chosen option. */
  chosen: string;
  onChoose: (key: string) => void;
}

interface FilterOption {
  key: string;
  label: string;
  /** For the chip, where room is dear. */
  short?: string;
}

interface Props {
  filter: Filter;
  visible: boolean;
  onClose: () => void;
  /** Where the page begins on the screen. */
  top: number;
  /** The page's head, drawn again in its place: its other filters stay in reach. */
  head: React.ReactNode;
}

/** The options of one filter, over the dimmed list. */
export function FilterPanel({ filter: { title, options, chosen, onChoose }, visible, onClose, top, head }: Props) {
  const { height } = useScreenSize();

  const choose = (key: string) => {
    onChoose(key);
    onClose();
  };
  return (
    <Layer visible={visible} kind="cover" label={title} onClose={onClose}>
      <Beside style={{ height: top }} onPress={onClose} />
      {head}
      <View accessibilityViewIsModal style={styles.panel}>
        <AppText kind="small" color="textSoft" accessibilityRole="header" style={styles.title}>
          {title}
        </AppText>
        <ScrollView style={{ maxHeight: Math.min(GREATEST_HEIGHT, height * 0.6) }}>
          {options.map(({ key, label }) => {
            const selected = key === chosen;
            return (
              <Touchable
                key={key}
                accessibilityLabel={label}
                accessibilityRole="radio"
                aria-checked={selected}
                feel="background"
                style={[styles.option, selected && styles.chosen]}
                onPress={() => choose(key)}
              >
                <AppText strong={selected} numberOfLines={1} style={styles.label}>
                  {label}
                </AppText>
                {selected && <Icon name="check" size={18} color="ink" />}
              </Touchable>
            );
          })}
        </ScrollView>
      </View>
      <Beside style={styles.beside} onPress={onClose} />
    </Layer>
  );
}

const styles = StyleSheet.create({
  panel: { flexShrink: 1, backgroundColor: colors.card },
  title: { paddingHorizontal: space.l, paddingVertical: space.xs },
  option: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.l,
  },
  label: { flex: 1 },
  chosen: { backgroundColor: colors.lit },
  beside: { flex: 1, backgroundColor: colors.scrim },
});
