/*
 * Draws the coupon ticket: the usable balance on the left, two totals on the right, and a dashed
 * line with round notches between them. The amounts and the button that hides them share one
 * `HideableAmounts`, so they have to stay inside it. Without an account, each amount receives
 * undefined instead of a made-up 0.
 */
import { StyleSheet, View } from 'react-native';

import type { ConsumerAccount } from '../../api/account/profile';
import { AppText } from '../../components/base/AppText';
import { Amount } from '../../components/figures/Amount';
import { HideableAmounts, HideAmountsButton } from '../../components/figures/HideableAmounts';
import { DashedLine } from '../../components/lists/DashedLine';
import { colors, radius, space } from '../../components/tokens';

/** The user's coupon balance in whole yuan, drawn as a ticket. The list of records shows the exact amounts. */
export const CouponPanel = ({ account }: { account: ConsumerAccount | null }) => (
  <HideableAmounts>
    <View style={styles.ticket}>
      <View style={styles.head}>
        <AppText kind="title">消费券</AppText>
        <HideAmountsButton />
      </View>
      <View style={styles.parts}>
        <View style={styles.usable}>
          <AppText kind="caption" color="textSoft">
            可用消费券
          </AppText>
          <Amount size="m" maxDigits={5} unit="" decimals={0} value={account?.coupon_balance} />
        </View>
        <DashedLine color="ticketLine" verticalLength={60} />
        <View style={styles.totals}>
          <Total label="累计订单金额" value={account?.consumed_amount} />
          <Total label="历史消费券总额" value={account?.returned_amount} />
        </View>
      </View>
      <View style={[styles.notch, styles.upper]} />
      <View style={[styles.notch, styles.lower]} />
    </View>
  </HideableAmounts>
);

/**
 * One row with the label on the left and the amount on the right. If both don't fit side by side,
 * the amount wraps to the next line.
 */
const Total = ({ label, value }: { label: string; value: number | undefined }) => (
  <View style={styles.total}>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <Amount size="xs" unit="" decimals={0} value={value} />
  </View>
);

/**
 * Diameter of the notches. Half of each lies outside the ticket and is cut off by `overflow:
 * 'hidden'`, so a half circle 10 high remains.
 */
const NOTCH = 20;

/**
 * The notches and the dashed line must stay aligned. `usable` takes 35% of the width inside the
 * padding, but `left: '35%'` refers to the whole ticket. The line is therefore 0.3 times
 * `space.xl` further right than 35% of the ticket, and the centre of a notch is 7 further right
 * (-3 + 20 / 2). Change the 35% in both places, and check the margin if the padding changes.
 */
const styles = StyleSheet.create({
  ticket: {
    overflow: 'hidden',
    paddingHorizontal: space.xl,
    paddingBottom: space.xl,
    borderRadius: radius.l,
    backgroundColor: colors.ticket,
  },
  head: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginRight: -space.m,
  },
  parts: { flexDirection: 'row', alignItems: 'center' },
  usable: { width: '35%' },
  totals: { flex: 1, gap: space.s, paddingLeft: space.xl },
  total: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  // Round cuts at both ends of the dashed line.
  notch: {
    position: 'absolute',
    left: '35%',
    marginLeft: -3,
    width: NOTCH,
    height: NOTCH,
    borderRadius: radius.full,
    backgroundColor: colors.background,
  },
  upper: { top: -NOTCH / 2 },
  lower: { bottom: -NOTCH / 2 },
});
