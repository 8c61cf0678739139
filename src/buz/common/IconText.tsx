import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { space } from '../../components/tokens';

interface Props {
  icon: IconName;
  text: string;
  style?: StyleProp<ViewStyle>;
}

/** A small icon with a grey text of up to two lines, such as an address. */
export const IconText = ({ icon, text, style }: Props) => (
  <View style={[styles.fact, style]}>
    <Icon name={icon} size={16} color="textSoft" />
    <AppText kind="small" color="textSoft" numberOfLines={2} style={styles.words}>
      {text}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  words: { flexShrink: 1 },
});
