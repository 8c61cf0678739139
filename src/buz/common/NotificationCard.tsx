import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, FILL_ROW, radius, space, type Color } from '../../components/tokens';

interface Props {
  icon: IconName;
  /** Colour of the icon and of the circle behind it. */
  color: Color;
  title: string;
  /** Shown after the title, such as a tag or the dot for unread messages. */
  badge?: React.ReactNode;
  text?: string;
  time?: string;
  /** The background colour if the notification is unread, otherwise false. */
  unreadBackground?: Color | false;
  /** Set this to make the card a button. */
  onPress?: () => void;
}

/** A card for a notification or a task of the merchant. */
export function NotificationCard({ icon, color, title, badge, text, time, unreadBackground, onPress }: Props) {
  const card = (
    <Card style={[styles.card, unreadBackground && { backgroundColor: colors[unreadBackground] }]}>
      <TintedIcon icon={icon} color={color} />
      <View style={styles.words}>
        <View style={styles.head}>
          <View style={styles.title}>
            <AppText strong style={styles.shrinks}>
              {title}
            </AppText>
            {badge}
          </View>
          {time && (
            <AppText kind="caption" color="textFaint">
              {time}
            </AppText>
          )}
        </View>
        {text && (
          <AppText kind="small" color="textSoft">
            {text}
          </AppText>
        )}
      </View>
      {onPress && <Icon name="xyoujiantou" size={18} color="textFaint" />}
    </Card>
  );
  return onPress ? (
    <Touchable accessibilityLabel={title} pressEffect="shrink" onPress={onPress}>
      {card}
    </Touchable>
  ) : (
    card
  );
}

/** An icon on a circle in a lighter shade of the same colour. */
export const TintedIcon = ({ icon, color }: { icon: IconName; color: Color }) => (
  <View style={styles.icon}>
    <View style={[styles.tint, { backgroundColor: colors[color] }]} />
    <Icon name={icon} size={22} color={color} />
  </View>
);

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  icon: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  tint: { ...StyleSheet.absoluteFill, borderRadius: radius.full, opacity: 0.14 },
  words: { flex: 1, gap: space.xxs },
  // The time moves to its own line if the title is long.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  title: { ...FILL_ROW, flexDirection: 'row', alignItems: 'center', gap: space.s },
  shrinks: { flexShrink: 1 },
});
