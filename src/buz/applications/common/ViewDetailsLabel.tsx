import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';

/**
 * The 查看详情 (view details) label at the bottom of a card. It has no press handler, because the whole card is a button.
 */
export const ViewDetailsLabel = ({ style }: { style?: StyleProp<ViewStyle> }) => (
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
