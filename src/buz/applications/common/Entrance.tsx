import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { LitIcon } from '../../../components/icons/LitIcon';
import { colors, radius, space } from '../../../components/tokens';

interface Props {
  icon: GlyphName;
  title: string;
  text: string;
  onPress: () => void;
}

/** One of the ways that lie before people who apply. */
export const Entrance = ({ icon, title, text, onPress }: Props) => (
  <Touchable accessibilityLabel={title} feel="background" style={styles.entrance} onPress={onPress}>
    <LitIcon name={icon} />
    <View style={styles.fill}>
      <AppText kind="title">{title}</AppText>
      <AppText kind="small" color="textSoft">
        {text}
      </AppText>
    </View>
    <Icon name="xyoujiantou" size={18} color="textFaint" />
  </Touchable>
);

const styles = StyleSheet.create({
  entrance: {
    minHeight: 96,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  fill: { flex: 1 },
});
