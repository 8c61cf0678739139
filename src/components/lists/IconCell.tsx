import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Badge } from '../controls/Badge';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import type { Light } from '../icons/LitIcon';
import { colors, lights, radius, space } from '../tokens';

interface Props {
  icon: GlyphName;
  label: string;
  /** How many cells share a row. */
  inRow: number;
  /** Its place in the grid: neighbours get different lights. */
  place?: number;
  /** The platform's own, as #RRGGBB: then the drawing has it, and the square is a breath of it. */
  color?: string | null;
  /** `large` where the cells are the page, `round` beside other grids. */
  shape?: keyof typeof SHAPES;
  /** How many wait unread, or a word such as "新". */
  badge?: number | string;
  onPress?: () => void;
}

const LIGHTS = Object.keys(lights) as Light[];

/** A way into another part of the app, one of a grid. */
export function IconCell({ icon, label, inRow, place = 0, color, shape = 'usual', badge, onPress }: Props) {
  const ownColor = /^#[\da-f]{6}$/i.test(color ?? '') ? color! : undefined;
  const { isNarrow, isTight } = useScreenSize();
  const { icon: iconSize, corner, breath, words, ...sizes } = SHAPES[shape];
  const size = Math.min(sizes.size, isNarrow ? 56 : Infinity);
  const square = { width: size, height: size };
  const ground = ownColor ?? lights[LIGHTS[place % LIGHTS.length]!];
  return (
    <Touchable
      accessibilityLabel={badge ? `${label}，${badge}` : label}
      style={[styles.cell, { width: `${100 / (isTight ? Math.ceil(inRow / 2) : inRow)}%` }]}
      onPress={onPress}
    >
      <View style={[styles.square, square]}>
        <View
          style={[
            styles.light,
            square,
            { borderRadius: corner, backgroundColor: ground },
            ownColor ? { opacity: breath } : undefined,
          ]}
        />
        <View>
          <Icon name={icon} size={iconSize} color={ownColor ?? 'ink'} />
        </View>
        <View
          style={[
            styles.badge,
            typeof badge !== 'string' ? { left: size - 14 } : [styles.wordBadge, isNarrow && styles.atEdge],
          ]}
        >
          {typeof badge === 'string' ? <WordBadge word={badge} /> : <Badge onIcon count={badge} />}
        </View>
      </View>
      <AppText kind={words} center numberOfLines={1}>
        {label}
      </AppText>
    </Touchable>
  );
}

const WordBadge = ({ word }: { word: string }) => (
  <View style={styles.word}>
    <AppText kind="caption" strong color="onAccent" numberOfLines={1}>
      {word}
    </AppText>
  </View>
);

const SHAPES = {
  usual: { size: 48, icon: 24, corner: radius.m, breath: 0.08, words: 'small' },
  large: { size: 64, icon: 30, corner: radius.l, breath: 0.08, words: 'body' },
  round: { size: 48, icon: 24, corner: radius.full, breath: 0.125, words: 'small' },
} as const;

const styles = StyleSheet.create({
  cell: { alignItems: 'center', gap: space.s },
  square: { alignItems: 'center', justifyContent: 'center' },
  light: { position: 'absolute', opacity: 0.7 },
  // Grows to the right, away from the drawing.
  badge: { position: 'absolute', top: -10 },
  // Well before the next cell, however long the word. Higher up it would leave the row.
  wordBadge: { top: -4, right: -space.m },
  atEdge: { right: 0 },
  word: {
    height: 20,
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: radius.full,
    backgroundColor: colors.danger,
  },
});
