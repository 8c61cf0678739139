import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Badge } from '../controls/Badge';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import type { PastelColor } from '../icons/IconWithCircle';
import { colors, pastelColors, radius, space } from '../tokens';

interface Props {
  icon: IconName;
  label: string;
  columns: number;
  /** Position in the grid, so that neighbours get different background colours. */
  index?: number;
  /** Colour from the server, as #RRGGBB. The icon gets this colour, and its background a very light shade of it. */
  color?: string | null;
  /** Use `large` if the grid fills the page, and `round` next to other grids. */
  shape?: keyof typeof SHAPES;
  /** Number of unread messages, or a word such as 新 (new). */
  badge?: number | string;
  onPress?: () => void;
}

const CIRCLE_COLORS = Object.keys(pastelColors) as PastelColor[];

/** An icon in a grid, with a label below. It opens another part of the app. */
export function IconGridCell({ icon, label, columns, index = 0, color, shape = 'usual', badge, onPress }: Props) {
  const ownColor = /^#[\da-f]{6}$/i.test(color ?? '') ? color! : undefined;
  const { isNarrow, isVeryNarrow } = useScreenSize();
  const { icon: iconSize, corner: borderRadius, backgroundOpacity, textKind, ...sizes } = SHAPES[shape];
  const size = Math.min(sizes.size, isNarrow ? 56 : Infinity);
  const square = { width: size, height: size };
  const background = ownColor ?? pastelColors[CIRCLE_COLORS[index % CIRCLE_COLORS.length]!];
  return (
    <Touchable
      accessibilityLabel={badge ? `${label}，${badge}` : label}
      style={[styles.cell, { width: `${100 / (isVeryNarrow ? Math.ceil(columns / 2) : columns)}%` }]}
      onPress={onPress}
    >
      <View style={[styles.square, square]}>
        <View
          style={[
            styles.light,
            square,
            { borderRadius, backgroundColor: background },
            ownColor ? { opacity: backgroundOpacity } : undefined,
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
      <AppText kind={textKind} center numberOfLines={1}>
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
  usual: { size: 48, icon: 24, corner: radius.m, backgroundOpacity: 0.08, textKind: 'small' },
  large: { size: 64, icon: 30, corner: radius.l, backgroundOpacity: 0.08, textKind: 'body' },
  round: { size: 48, icon: 24, corner: radius.full, backgroundOpacity: 0.125, textKind: 'small' },
} as const;

const styles = StyleSheet.create({
  cell: { alignItems: 'center', gap: space.s },
  square: { alignItems: 'center', justifyContent: 'center' },
  light: { position: 'absolute', opacity: 0.7 },
  // The left edge is fixed, so that a longer number doesn't cover the icon.
  badge: { position: 'absolute', top: -10 },
  // Keeps a long word away from the next icon. If the badge were any higher, it would extend beyond its row.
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
