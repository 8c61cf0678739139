import { StyleSheet, View } from 'react-native';

import { Badge } from '../controls/Badge';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { pastelColors, radius } from '../tokens';

interface Props {
  name: IconName;
  color: string;
  size: number;
  badgeCount?: number;
  /** The active tab has a pastel circle behind its icon. */
  isActive?: boolean;
}

/**
 * Screen readers ignore this icon and its number: the tab bar renders it twice, so the label of the tab contains the
 * number.
 */
export function TabBarIconWithBadge({ name, color, size, badgeCount, isActive }: Props) {
  return (
    <View aria-hidden>
      {isActive && <View style={styles.light} />}
      <View>
        <Icon name={name} color={color} size={size} />
      </View>
      <View style={styles.badge}>
        <Badge onIcon count={badgeCount} />
      </View>
    </View>
  );
}

const CIRCLE_SIZE = 20;

const styles = StyleSheet.create({
  light: {
    position: 'absolute',
    right: -4,
    bottom: -2,
    width: CIRCLE_SIZE,
    height: CIRCLE_SIZE,
    borderRadius: radius.full,
    backgroundColor: pastelColors.peach,
  },
  // The left edge is fixed, so that a longer number doesn't cover the icon.
  badge: { position: 'absolute', top: -8, left: 14 },
});
