import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { twoDecimals } from '../../../services/formats/money';
import type { UnionProduct } from '../../../services/navigation/routeRecords';

interface Props extends Pick<UnionProduct, 'commission' | 'commissionAmount'> {
  /** Without its sign, where the words need the room. */
  plain?: boolean;
}

/** What a merchant earns on each one that is sold. */
export const Commission = ({ commission, commissionAmount, plain }: Props) => (
  <View style={styles.badge}>
    {!plain && <Icon name="xtuiguangzhuanqian" size={14} color="success" />}
    <View style={styles.words}>
      <AppText kind="caption" strong color="success">
        佣金 {commission}%
      </AppText>
      <AppText kind="caption" strong color="success">
        (¥{twoDecimals(commissionAmount)})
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
  // The sum takes a line of its own rather than being cut.
  words: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
});
