import { ScrollView, StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, space } from '../tokens';
import { Backdrop, ModalLayer } from './ModalLayer';

const MAX_HEIGHT = 400;

/** A filter or sort order of a list. Its first option is the default. */
export interface Filter {
  /** Shown above the options. */
  title: string;
  options: FilterOption[];
  selectedKey: string;
  onSelect: (key: string) => void;
}

interface FilterOption {
  key: string;
  label: string;
  /** Shorter text for the chip. */
  shortLabel?: string;
}

interface Props {
  filter: Filter;
  visible: boolean;
  onClose: () => void;
  /** Distance between the page and the top of the screen. */
  top: number;
  /**
   * Copy of the page's filter bar, drawn in the same place: the user can switch to another filter without closing the
   * panel.
   */
  header: React.ReactNode;
}

/** Shows the options of one filter above the dimmed list. */
export function FilterPanel({
  filter: { title, options, selectedKey, onSelect },
  visible,
  onClose,
  top,
  header,
}: Props) {
  const { height } = useScreenSize();

  const choose = (key: string) => {
    onSelect(key);
    onClose();
  };
  return (
    <ModalLayer visible={visible} kind="cover" label={title} onClose={onClose}>
      <Backdrop style={{ height: top }} onPress={onClose} />
      {header}
      <View accessibilityViewIsModal style={styles.panel}>
        <AppText kind="small" color="textSoft" accessibilityRole="header" style={styles.title}>
          {title}
        </AppText>
        <ScrollView style={{ maxHeight: Math.min(MAX_HEIGHT, height * 0.6) }}>
          {options.map(({ key, label }) => {
            const selected = key === selectedKey;
            return (
              <Touchable
                key={key}
                accessibilityLabel={label}
                accessibilityRole="radio"
                aria-checked={selected}
                pressEffect="background"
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
      <Backdrop style={styles.backdrop} onPress={onClose} />
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  panel: { flexShrink: 1, backgroundColor: colors.card },
  title: { paddingHorizontal: space.l, paddingVertical: space.xs },
  option: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.l,
  },
  label: { flex: 1 },
  chosen: { backgroundColor: colors.lit },
  backdrop: { flex: 1, backgroundColor: colors.scrim },
});
