/*
 * Shows the receiver of a group buy as one pressable row, or a request to add an address if the
 * order has none. The component keeps no state: the parent handles the press, and a new receiver
 * appears here once the parent passes a changed order.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import { groupBuyHasReceiver, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';

/** Shows the shipping address. A press opens the address book. */
export function GroupBuyAddress({ order, onPress }: { order: GroupBuyOrder; onPress: () => void }) {
  // Decided once for the background, the caption and the text, so that they can't contradict each
  // other. The row can be pressed in both cases, because the same press adds a first address or
  // changes the present one.
  const hasReceiver = groupBuyHasReceiver(order);
  // The name and the phone number form one text, so they share the limit of two lines. The wide
  // space between them is written as an expression, because JSX drops line breaks and indentation
  // between elements.
  return (
    <View style={styles.part}>
      <AppText kind="title" accessibilityRole="header">
        收货信息
      </AppText>
      <Touchable accessibilityLabel="收货地址" style={[styles.row, hasReceiver && styles.there]} onPress={onPress}>
        <Icon name="xshouhuodizhi" size={22} />
        <View style={styles.words}>
          <AppText kind="small" color="textSoft">
            {hasReceiver ? '当前收货信息' : '收货地址'}
          </AppText>
          {hasReceiver ? (
            <>
              <AppText strong numberOfLines={2}>
                {order.receiverName}
                {'\u3000'}
                {order.receiverPhone}
              </AppText>
              <AppText numberOfLines={3}>{addNonBreakingSpaces(order.receiverAddress)}</AppText>
            </>
          ) : (
            <AppText>先添加收货地址，再点选一条作为收货信息</AppText>
          )}
        </View>
        <Icon name="xyoujiantou" size={18} color="textFaint" />
      </Touchable>
    </View>
  );
}

/**
 * `words` takes the width left between the two icons, so a long address wraps instead of pushing
 * the arrow out. `there` follows `row` in the style list, so its background wins.
 */
const styles = StyleSheet.create({
  part: { gap: space.s },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  there: { backgroundColor: colors.accentSoft },
  words: { flex: 1 },
});
