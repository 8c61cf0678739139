/*
 * Draws a card that opens another page when pressed, with an icon, a title and a short text. All
 * its content comes from the props, and the end of the row shows a spinner instead of the arrow
 * while `busy` is set.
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
  /**
   * Also the accessibility label of the whole card, so it has to make sense without the text below
   * it.
   */
  title: string;
  text: string;
  /** Set this while loading the data that the next page needs. */
  busy?: boolean;
  /**
   * Stays attached while `busy` is set. A parent that must not start loading twice has to see to
   * that in its own handler.
   */
  onPress: () => void;
}

/** A card on the start page for applications, which opens the next page. */
export const MenuCard = ({ icon, title, text, busy = false, onPress }: Props) => (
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
 * The lower limit of the card's height, not a fixed size: large fonts or wrapping text make the
 * card grow beyond 96.
 */
export const MENU_CARD_HEIGHT = 96;

const styles = StyleSheet.create({
  entrance: {
    minHeight: MENU_CARD_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  fill: { flex: 1 },
});
