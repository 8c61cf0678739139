import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { twoDecimals } from '../../../services/formats/money';
import type { UnionProduct } from '../../../services/navigation/shownRecords';

type Props = Pick<UnionProduct, 'commission' | 'commissionAmount'>;

/** What a merchant earns on each one that is sold. */
export const Commission = ({ commission, commissionAmount }: Props) => (
  <View style={styles.badge}>
    <Icon name="xtuiguangzhuanqian" size={14} color="success" />
    <AppText kind="caption" strong color="success" numberOfLines={1} style={styles.words}>
      佣金 {commission}% (¥{twoDecimals(commissionAmount)})
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xxs,
    paddingVertical: space.xxs,
    paddingHorizontal: 6,
    borderRadius: radius.s,
    backgroundColor: colors.successSoft,
  },
  words: { flexShrink: 1 },
});
