import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';

/**
 * Warns users that they can lose their dividend rights because of suspicious orders. Shown on all pages with dividend
 * pools.
 */
export const DividendFreezeWarning = ({ style }: { style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.warning, style]}>
    <Icon name="xjinggao" size={20} color="warning" />
    <AppText kind="small" color="warning" style={styles.words}>
      分红池分配由AI自动监管并自动跟踪消费订单走向，如发现风险项，如刷单、异常消费等等，均可能自动冻结您的分红权，请遵守相关的消费规则，以免造成损失。
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  warning: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.warningSoft,
  },
  words: { flex: 1 },
});
