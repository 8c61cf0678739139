import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';

/** At the foot of a card that opens when it is pressed anywhere. */
export const OpensDetail = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.foot, style]}>
    <AppText strong color="accentText">
      查看详情
    </AppText>
    <Icon name="xyoujiantou" size={16} color="accentText" />
  </View>
);

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
});
