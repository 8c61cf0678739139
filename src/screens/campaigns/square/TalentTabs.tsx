/*
 * Draws a row of tabs with an underline that follows a swipe between pages, whose state belongs to
 * the parent. Each label reports its layout after it is drawn, and its centre is stored in state.
 * Once every centre is known, the underline is placed between the two labels around `position`.
 * `page` only decides which label looks chosen, so that look switches at once while the line moves
 * gradually.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

interface Props {
  /**
   * The labels also serve as React keys, so they must differ from each other.
   */
  labels: string[];
  page: number;
  /** Scroll position of the pages: 1.5 is halfway between the second and the third page. */
  position: number;
  isOnCoral: boolean;
  onChoose: (page: number) => void;
}

const COMPACT_BELOW = 380;
const LINE_WIDTH = 36;

/** Tab bar of the 达人 pages. The underline moves along while the user swipes. */
export function TalentTabs({ labels, page, position, isOnCoral, onChoose }: Props) {
  const { width } = useScreenSize();
  const compact = width < COMPACT_BELOW;
  const color = isOnCoral ? 'onAccent' : 'text';
  /** Horizontal centre of each label. The underline is placed there. */
  const [labelCentres, setLabelCentres] = useState<number[]>([]);
  // With centres 40, 120 and 220 and a position of 1.5, these are 120 and 220, and the line is
  // centred at 120 + 100 * 0.5 = 170. At a whole position both are the same label. Beyond the
  // first or last page one of them is undefined, which hides the line.
  const [before, after] = [Math.floor(position), Math.ceil(position)].map((index) => labelCentres[index]);
  const isMeasured = labels.every((_label, index) => labelCentres[index] !== undefined);

  return (
    <View accessibilityRole="tablist" style={[styles.row, compact && styles.compact]}>
      {labels.map((label, index) => (
        <Touchable
          key={label}
          accessibilityRole="tab"
          accessibilityLabel={label}
          aria-selected={index === page}
          style={[styles.tab, compact && styles.compact, index !== page && (isOnCoral ? styles.other : styles.quiet)]}
          onPress={() => onChoose(index)}
          onLayout={({ nativeEvent: { layout } }) =>
            setLabelCentres((old) => Object.assign([...old], { [index]: layout.x + layout.width / 2 }))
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
            { left: before + (after - before) * (position % 1) - LINE_WIDTH / 2, backgroundColor: colors[color] },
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
  line: { position: 'absolute', bottom: 7, width: LINE_WIDTH, height: 3, borderRadius: radius.full },
});
