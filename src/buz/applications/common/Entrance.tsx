import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Spinner } from '../../../components/base/Spinner';
import { Touchable } from '../../../components/base/Touchable';
import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { LitIcon } from '../../../components/icons/LitIcon';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  icon: GlyphName;
  title: string;
  text: string;
  /** What lies behind it is being looked up. */
  busy?: boolean;
  onPress: () => void;
}

/** One of the ways that lie before people who apply. */
export const Entrance = ({ icon, title, text, busy = false, onPress }: Props) => (
  <Touchable accessibilityLabel={title} aria-busy={busy} feel="background" style={styles.entrance} onPress={onPress}>
    <LitIcon name={icon} />
    <View style={styles.fill}>
      <AppText kind="title">{title}</AppText>
      <AppText kind="small" color="textSoft">
        {text}
      </AppText>
    </View>
    {busy ? <Spinner /> : <Icon name="xyoujiantou" size={18} color="textFaint" />}
  </Touchable>
);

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
