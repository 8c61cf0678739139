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

/** What is known, quietly: who, where, by whom it is brought. An address may need a second line. */
export const IconFact = ({ icon, text, style }: Props) => (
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
