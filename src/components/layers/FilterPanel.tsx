import { useEffect, useState } from 'react';
import { Animated, Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { onBackButton } from '../../platform/device/backButton';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { colors, space, TOUCH_SIZE } from '../tokens';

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
  /** Where the page's head ends. */
  top: number;
  onClose: () => void;
}

/** The options of one filter, over the dimmed list. */
export function FilterPanel({ filter: { title, options, chosen, onChoose }, top, onClose }: Props) {
  const { height } = useScreenSize();
  const [appear] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(appear, { toValue: 1, duration: 140, useNativeDriver: hasNativeDriver }).start();
  }, [appear]);
  useEffect(() => onBackButton(onClose), [onClose]);

  const choose = (key: string) => {
    onChoose(key);
    onClose();
  };
  return (
    <Animated.View style={[styles.scrim, { top, opacity: appear }]}>
      <View style={styles.panel}>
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
      <Pressable accessibilityRole="button" accessibilityLabel="关闭" style={styles.beside} onPress={onClose} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  scrim: { position: 'absolute', left: 0, right: 0, bottom: 0, backgroundColor: colors.scrim },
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
  beside: { flex: 1 },
});
