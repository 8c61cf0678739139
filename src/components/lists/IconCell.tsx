import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Badge } from '../controls/Badge';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

interface Props {
  icon: GlyphName;
  label: string;
  /** How many cells share a row. */
  inRow: number;
  badge?: number;
  /** Of the drawing. */
  size?: number;
  onPress: () => void;
}

/** A way into another part of the app, one of a grid. */
export function IconCell({ icon, label, inRow, badge, size = 26, onPress }: Props) {
  return (
    <Touchable accessibilityLabel={label} style={[styles.cell, { width: `${100 / inRow}%` }]} onPress={onPress}>
      <View style={styles.glyph}>
        <Icon name={icon} size={size} color="accent" strokeWidth={1.5} />
        <View style={styles.badge}>
          <Badge count={badge} />
        </View>
      </View>
      <AppText numberOfLines={1} style={styles.label}>
        {label}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  cell: { alignItems: 'center', gap: space.xs },
  glyph: {
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.l,
    backgroundColor: colors.accentSoft,
  },
  badge: { position: 'absolute', top: -6, left: 36 },
  label: { fontSize: 12, lineHeight: 17 },
});
