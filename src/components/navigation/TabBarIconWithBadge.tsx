import { StyleSheet, View } from 'react-native';

import { Badge } from '../controls/Badge';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';

interface Props {
  name: GlyphName;
  color: string;
  size: number;
  badgeCount?: number;
}

export function TabBarIconWithBadge({ name, color, size, badgeCount }: Props) {
  return (
    <View>
      <Icon name={name} color={color} size={size} />
      <View style={styles.badge}>
        <Badge onIcon count={badgeCount} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // Its left edge is fixed, so that a longer count grows away from the glyph.
  badge: { position: 'absolute', top: -8, left: 14 },
});
