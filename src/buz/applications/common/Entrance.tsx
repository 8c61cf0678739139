/*
 * Draws a pressable card with an icon, a title, a line of text and, at the end, an arrow or a
 * spinner. It holds no state: the parent decides through `busy` which of the two is shown.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Spinner } from '../../../components/base/Spinner';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle } from '../../../components/icons/IconWithCircle';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  icon: IconName;
  title: string;
  text: string;
  /** What lies behind it is being looked up. */
  busy?: boolean;
  /**
   * Handed to `Touchable` whether or not `busy` is set. This component itself does nothing to hold
   * back a second press during a lookup.
   */
  onPress: () => void;
}

/** One of the ways that lie before people who apply. */
export const Entrance = ({ icon, title, text, busy = false, onPress }: Props) => (
  <Touchable
    accessibilityLabel={title}
    aria-busy={busy}
    pressEffect="background"
    style={styles.entrance}
    onPress={onPress}
  >
    <IconWithCircle name={icon} />
    <View style={styles.fill}>
      <AppText kind="title">{title}</AppText>
      <AppText kind="small" color="textSoft">
        {text}
      </AppText>
    </View>
    {busy ? <Spinner /> : <Icon name="xyoujiantou" size={18} color="textFaint" />}
  </Touchable>
);

/**
 * Used as a minimum height, so a card whose text wraps onto more lines can be taller than 96.
 * Layout code that relies on this number must allow for that.
 */
export const ENTRANCE_HEIGHT = 96;

const styles = StyleSheet.create({
  entrance: {
    minHeight: ENTRANCE_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  fill: { flex: 1 },
});
