import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, FILL_ROW, radius, space, type Color } from '../../components/tokens';

interface Props {
  icon: IconName;
  /** Of the icon and the light behind it. */
  color: Color;
  title: string;
  /** Behind the title: a tag, or the dot of what is new. */
  mark?: React.ReactNode;
  text?: string;
  time?: string;
  /** The ground of one that nobody has read yet. */
  fresh?: Color | false;
  /** Makes it lead somewhere. */
  onPress?: () => void;
}

/** One thing that waits for the merchant, or that they are told. */
export function NewsCard({ icon, color, title, mark, text, time, fresh, onPress }: Props) {
  const card = (
    <Card style={[styles.card, fresh && { backgroundColor: colors[fresh] }]}>
      <TintedIcon icon={icon} color={color} />
      <View style={styles.words}>
        <View style={styles.head}>
          <View style={styles.title}>
            <AppText strong style={styles.shrinks}>
              {title}
            </AppText>
            {mark}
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

/** An icon in the colour of its kind, on a paler ground of the same. */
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
  // The time takes a line of its own below a long title.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  title: { ...FILL_ROW, flexDirection: 'row', alignItems: 'center', gap: space.s },
  shrinks: { flexShrink: 1 },
});
