import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../tokens';
import type { Option } from './Tabs';

interface Props<Key extends string> {
  options: readonly Option<Key>[];
  selectedKey: Key;
  onSelect: (key: Key) => void;
  /** Makes the control as wide as its text. By default, it is as wide as its parent. */
  narrow?: boolean;
  /** Reduces the height, to match chips in the same row. Also makes the control `narrow`. */
  small?: boolean;
  /** Accessibility label: what the user switches between. */
  label?: string;
}

/** Switches between two or three views of the same content. */
export function SegmentedControl<Key extends string>({
  options,
  selectedKey,
  onSelect,
  small,
  narrow = small,
  label,
}: Props<Key>) {
  const { isVeryNarrow } = useScreenSize();
  const height = small ? 28 : HEIGHT;
  return (
    <View
      accessibilityRole="tablist"
      aria-label={label}
      style={[styles.track, small && styles.low, narrow && styles.narrow]}
    >
      {options.map(({ key, label }) => {
        const selected = key === selectedKey;
        return (
          <Touchable
            key={key}
            accessibilityRole="tab"
            accessibilityLabel={label}
            aria-selected={selected}
            visibleSize={height}
            style={[
              styles.choice,
              { minHeight: height },
              !narrow && styles.share,
              isVeryNarrow && styles.tight,
              selected && styles.selected,
            ]}
            onPress={() => onSelect(key)}
          >
            <AppText
              kind={small ? 'small' : 'body'}
              strong={selected}
              color={selected ? 'onInk' : 'textSoft'}
              center
              numberOfLines={isVeryNarrow ? 2 : 1}
            >
              {label}
            </AppText>
          </Touchable>
        );
      })}
    </View>
  );
}

const HEIGHT = 36;

const styles = StyleSheet.create({
  track: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    padding: (MIN_TOUCH_SIZE - HEIGHT) / 2,
    borderRadius: radius.full,
    backgroundColor: colors.sunken,
  },
  low: { minHeight: 32, padding: 2 },
  narrow: { flexWrap: 'wrap', alignSelf: 'flex-start' },
  choice: {
    minWidth: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.full,
  },
  share: { flex: 1 },
  tight: { paddingHorizontal: space.xs },
  selected: { backgroundColor: colors.ink },
});
