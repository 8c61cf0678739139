/*
 * Draws choices side by side in a rounded track and reports the pressed one. The component keeps
 * no selection of its own: a press hands the key to `onChoose`, and the highlight moves only once
 * the parent passes that key back as `chosen`. `small` and `narrow` set the size, while `isTight`
 * trims the padding and allows labels a second line.
 */
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, TOUCH_SIZE } from '../tokens';
import type { Choice } from './Tabs';

interface Props<Key extends string> {
  /**
   * Keys must be unique: they serve as React keys and decide which choice is highlighted.
   */
  choices: readonly Choice<Key>[];
  /**
   * If it matches no key in `choices`, nothing is highlighted.
   */
  chosen: Key;
  /**
   * Also called for a press on the choice that is already selected.
   */
  onChoose: (key: Key) => void;
  /** Only as wide as its words, beside other things. */
  narrow?: boolean;
  /** The same, as high as the chips beside it. */
  small?: boolean;
  /** What is chosen here, for those who hear the page. */
  label?: string;
}

/** Two or three views of one thing. */
export function Segments<Key extends string>({ choices, chosen, onChoose, small, narrow = small, label }: Props<Key>) {
  const { isTight } = useScreenSize();
  // Applied as a minimum, so that a two-line label can grow. With `small`, 28 plus a padding of 2
  // above and below gives the 32 of `styles.low`.
  const height = small ? 28 : HEIGHT;
  return (
    <View
      accessibilityRole="tablist"
      aria-label={label}
      style={[styles.track, small && styles.low, narrow && styles.narrow]}
    >
      {choices.map(({ key, label }) => {
        const selected = key === chosen;
        return (
          <Touchable
            key={key}
            accessibilityRole="tab"
            accessibilityLabel={label}
            aria-selected={selected}
            drawnSize={height}
            style={[
              styles.choice,
              { minHeight: height },
              !narrow && styles.share,
              isTight && styles.tight,
              selected && styles.selected,
            ]}
            onPress={() => onChoose(key)}
          >
            <AppText
              kind={small ? 'small' : 'body'}
              strong={selected}
              color={selected ? 'onInk' : 'textSoft'}
              center
              numberOfLines={isTight ? 2 : 1}
            >
              {label}
            </AppText>
          </Touchable>
        );
      })}
    </View>
  );
}

/**
 * Must stay above `styles`, which reads it as soon as the module loads.
 */
const HEIGHT = 36;

const styles = StyleSheet.create({
  track: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    padding: (TOUCH_SIZE - HEIGHT) / 2,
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
