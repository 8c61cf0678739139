/*
 * Draws a bar that floats over the bottom of its parent and sums up the cart it is given. It keeps
 * no state: the count and the total are worked out again from the cart lines on each render, so
 * the bar follows whatever array the parent passes. An empty cart draws nothing at all.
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
import { countOf, totalOf, type StorefrontCartLine } from './cart';

/** What has been taken so far. Orders aren't taken yet, so it leads nowhere. */
export function CartBar({ cart }: { cart: StorefrontCartLine[] }) {
  // Hooks must run in the same order on every render, so this one stays above the early return for
  // an empty cart.
  const { bottom } = useSafeAreaInsets();
  const count = countOf(cart);
  if (count === 0) return null;
  // Covers the cart lines alone. The ¥5 delivery fee in the caption is fixed text and isn't added
  // here.
  const total = totalOf(cart);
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

/** The lists end above it. */
export const CART_ROOM = 80;

/**
 * Shared by the round cart icon and the pay button. In the bar of height 60 it leaves (60 - 48) /
 * 2 = 6 above and below, which matches the bar's `paddingRight` of 6. The badge starts at 48 - 18
 * = 30, so it sits on the icon's upper right edge.
 */
const CART = 48;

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
    width: CART,
    height: CART,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
  badge: { position: 'absolute', top: -space.xs, left: CART - 18 },
  sum: { flex: 1 },
  pay: {
    height: CART,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
});
