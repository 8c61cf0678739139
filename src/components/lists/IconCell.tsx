import { StyleSheet, View } from 'react-native';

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
  /** How many wait unread, or a word such as "新". */
  badge?: number | string;
  onPress: () => void;
}

const LIGHTS = Object.keys(lights) as Light[];

/** A way into another part of the app, one of a grid. */
export function IconCell({ icon, label, inRow, place = 0, color, badge, onPress }: Props) {
  const ownColor = /^#[\da-f]{6}$/i.test(color ?? '') ? color! : undefined;
  const ground = ownColor ?? lights[LIGHTS[place % LIGHTS.length]!];
  return (
    <Touchable
      accessibilityLabel={badge ? `${label}，${badge}` : label}
      style={[styles.cell, { width: `${100 / inRow}%` }]}
      onPress={onPress}
    >
      <View style={styles.square}>
        <View style={[styles.light, { backgroundColor: ground }, ownColor ? styles.breath : undefined]} />
        <View>
          <Icon name={icon} size={24} color={ownColor ?? 'ink'} />
        </View>
        <View style={styles.badge}>
          {typeof badge === 'string' ? <WordBadge word={badge} /> : <Badge onIcon count={badge} />}
        </View>
      </View>
      <AppText kind="small" center numberOfLines={1}>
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

const SIZE = 48;

const styles = StyleSheet.create({
  cell: { alignItems: 'center', gap: space.s },
  square: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  light: {
    position: 'absolute',
    width: SIZE,
    height: SIZE,
    borderRadius: radius.m,
    opacity: 0.7,
  },
  breath: { opacity: 0.08 },
  // Grows to the right, away from the drawing.
  badge: { position: 'absolute', top: -10, left: SIZE - 14 },
  word: {
    height: 20,
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: radius.full,
    backgroundColor: colors.danger,
  },
});
