/*
 * Derives an item count and a price from the cart lines and lays them out in a floating bar,
 * together with a fixed note on the delivery fee. The helpers from `./cart` do the sums, and this
 * component only displays them. As nothing is stored between renders, the parent has to pass an
 * updated cart for the figures to change.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Badge } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, shadow, space } from '../../components/tokens';
import { formatYuan } from '../../services/formats/money';
import { getCartTotal, getItemCount, type StorefrontCartLine } from './cart';

/**
 * Shows the number and the total price of the products in the cart. A press does nothing, because the app can't send
 * orders yet.
 */
export function CartTotal({ cart }: { cart: StorefrontCartLine[] }) {
  // The bar keeps at least `space.m` from the bottom edge, and more where the safe area inset is
  // larger. The two are compared, not added. The hook has to stay above the early return, or the
  // order of hooks would change once the cart fills.
  const { bottom } = useSafeAreaInsets();
  const count = getItemCount(cart);
  // Without items the whole bar disappears, so no zero badge or zero price is ever drawn.
  if (count === 0) return null;
  const total = getCartTotal(cart);
  return (
    <Touchable
      accessibilityLabel={`购物车，${count}件，${formatYuan(total)}，去结算`}
      style={[styles.bar, { bottom: Math.max(bottom, space.m) }]}
    >
      <View style={styles.cart}>
        <Icon name="xgouwuche" size={24} color="onAccent" />
        <View style={styles.badge}>
          <Badge onIcon count={count} />
        </View>
      </View>
      <View style={styles.sum}>
        <Amount value={total} color="onInk" />
        <AppText kind="caption" color="onInkSoft">
          另需配送费¥5
        </AppText>
      </View>
      <View style={styles.pay}>
        <AppText kind="button" color="onAccent">
          去结算
        </AppText>
      </View>
    </Touchable>
  );
}

/** Space that lists need at their end, so that `CartTotal` doesn't cover the last row. */
export const CART_TOTAL_SPACE = 80;

/**
 * Also the height of the pay button. Changing it means adjusting the bar: (60 - 48) / 2 = 6 is the
 * gap above and below, and `paddingRight` repeats that 6 by hand.
 */
const CART_ICON_SIZE = 48;

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: space.m,
    right: space.m,
    height: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingLeft: space.s,
    paddingRight: 6,
    borderRadius: radius.full,
    backgroundColor: colors.ink,
    ...shadow.float,
  },
  cart: {
    width: CART_ICON_SIZE,
    height: CART_ICON_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
  badge: { position: 'absolute', top: -space.xs, left: CART_ICON_SIZE - 18 },
  sum: { flex: 1 },
  pay: {
    height: CART_ICON_SIZE,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
});
