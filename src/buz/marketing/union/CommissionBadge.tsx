import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { formatTwoDecimals } from '../../../services/formats/money';
import type { UnionProduct } from '../../../services/navigation/routeRecords';

interface Props extends Pick<UnionProduct, 'commission' | 'commissionAmount'> {
  /** Leaves out the icon. Set this if the text needs the space. */
  hidesIcon?: boolean;
}

/** What the merchant earns for each piece that is sold. */
export const CommissionBadge = ({ commission, commissionAmount, hidesIcon }: Props) => (
  <View style={styles.badge}>
    {!hidesIcon && <Icon name="xtuiguangzhuanqian" size={14} color="success" />}
    <View style={styles.words}>
      <AppText kind="caption" strong color="success">
        佣金 {commission}%
      </AppText>
      <AppText kind="caption" strong color="success">
        (¥{formatTwoDecimals(commissionAmount)})
      </AppText>
    </View>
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
  // The amount wraps onto a second line instead of being cut off.
  words: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
});
