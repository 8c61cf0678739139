/*
 * Draws a row of tabs with a line that glides between them. Each tab reports its layout, from
 * which its middle is stored; the line's position is then interpolated between two middles
 * according to `moved`. `page` sets the highlighted name separately, so the highlight and the line
 * may differ during a swipe. A press just calls `onChoose`, and the parent has to update both
 * values.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

interface Props {
  labels: string[];
  page: number;
  /** Where the pages stand: 1.5 is half-way between the second and the third. */
  moved: number;
  onCoral: boolean;
  onChoose: (page: number) => void;
}

const COMPACT_BELOW = 380;
const LINE = 36;

/** The names of the square's pages; the line below them follows the finger. */
export function SquareTabs({ labels, page, moved, onCoral, onChoose }: Props) {
  const { width } = useScreenSize();
  const compact = width < COMPACT_BELOW;
  const color = onCoral ? 'onAccent' : 'text';
  /** The middle of each name. */
  const [middles, setMiddles] = useState<number[]>([]);
  // At 1.5 these are the middles of the second and third tabs. If they are 90 and 160, the centre
  // is 125, and subtracting half of `LINE` puts the left edge at 107. At a whole number both are
  // the same middle. Outside the range of pages one of them is undefined, and the line isn't
  // drawn.
  const [before, after] = [Math.floor(moved), Math.ceil(moved)].map((index) => middles[index]);
  // Layouts arrive one by one and in no guaranteed order, so this goes through `labels`: `every`
  // on `middles` would skip the holes of a sparse array.
  const isMeasured = labels.every((_label, index) => middles[index] !== undefined);

  return (
    <View accessibilityRole="tablist" style={styles.row}>
      {labels.map((label, index) => (
        <Touchable
          key={label}
          accessibilityRole="tab"
          accessibilityLabel={label}
          aria-selected={index === page}
          style={[styles.tab, compact && styles.compact, index !== page && (onCoral ? styles.other : styles.quiet)]}
          onPress={() => onChoose(index)}
          onLayout={({ nativeEvent: { layout } }) =>
            setMiddles((old) => Object.assign([...old], { [index]: layout.x + layout.width / 2 }))
          }
        >
          <AppText color={color} style={[compact ? styles.small : styles.large, index === page && styles.chosen]}>
            {label}
          </AppText>
        </Touchable>
      ))}
      {isMeasured && before !== undefined && after !== undefined && (
        <View
          style={[
            styles.line,
            { left: before + (after - before) * (moved % 1) - LINE / 2, backgroundColor: colors[color] },
          ]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: 56, flexDirection: 'row', paddingHorizontal: space.xs },
  tab: { height: 56, justifyContent: 'center', paddingHorizontal: space.m },
  compact: { paddingHorizontal: space.s },
  other: { opacity: 0.8 },
  quiet: { opacity: 0.68 },
  large: { fontSize: 20, lineHeight: 28 },
  small: { fontSize: 17, lineHeight: 24 },
  chosen: { fontWeight: '700' },
  line: { position: 'absolute', bottom: 7, width: LINE, height: 3, borderRadius: radius.full },
});
