import { StyleSheet, View } from 'react-native';

import { Badge } from '../controls/Badge';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { lights, radius } from '../tokens';

interface Props {
  name: GlyphName;
  color: string;
  size: number;
  badgeCount?: number;
  /** The tab that is open has a light behind its glyph. */
  open?: boolean;
}

/** The tab bar draws it twice, chosen and not, so the tab itself tells the count to those who hear the screen. */
export function TabBarIconWithBadge({ name, color, size, badgeCount, open }: Props) {
  return (
    <View aria-hidden>
      {open && <View style={styles.light} />}
      <View>
        <Icon name={name} color={color} size={size} />
      </View>
      <View style={styles.badge}>
        <Badge onIcon count={badgeCount} />
      </View>
    </View>
  );
}

const LIGHT = 20;

const styles = StyleSheet.create({
  light: {
    position: 'absolute',
    right: -4,
    bottom: -2,
    width: LIGHT,
    height: LIGHT,
    borderRadius: radius.full,
    backgroundColor: lights.peach,
  },
  // Its left edge is fixed, so that a longer count grows away from the glyph.
  badge: { position: 'absolute', top: -8, left: 14 },
});
