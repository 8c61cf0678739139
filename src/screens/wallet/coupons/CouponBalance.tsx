/*
 * Draws the balance ticket from one account: the usable coupons on top and two running totals
 * below the tear line. The button and the figures stand inside the same `HideableAmounts`, so they
 * belong to one hidden state. `UsableAmount` reads that state itself, which is why it must be
 * rendered below that wrapper.
 */
import { StyleSheet, View } from 'react-native';

import type { ConsumerAccount } from '../../../api/account/profile';
import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { Amount } from '../../../components/figures/Amount';
import { HideableAmounts, HideAmountsButton, useAreAmountsHidden } from '../../../components/figures/HideableAmounts';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { colors, radius, shadow, space } from '../../../components/tokens';

interface Props {
  /**
   * While this is null, each figure receives undefined, and `isLoading` tells whether a value is
   * still expected.
   */
  account: ConsumerAccount | null;
  isLoading: boolean;
}

/** The user's coupon balance on a ticket that overlaps the coloured header. */
export const CouponBalance = ({ account, isLoading }: Props) => (
  <HideableAmounts>
    <View>
      <Gradient name="shop" style={styles.background} />
      <View style={styles.ticket}>
        <View style={styles.head}>
          <AppText kind="title">可用消费券</AppText>
          <HideAmountsButton />
        </View>
        <View style={styles.usable}>
          <UsableAmount isLoading={isLoading} value={account?.coupon_balance} />
        </View>
        <View style={styles.tear}>
          <TicketDivider color="ticketLine" />
        </View>
        <View style={styles.totals}>
          <Total label="累计订单金额" isLoading={isLoading} value={account?.consumed_amount} />
          <Total label="历史消费券总额" isLoading={isLoading} value={account?.returned_amount} />
        </View>
      </View>
    </View>
  </HideableAmounts>
);

interface SumProps {
  isLoading: boolean;
  value: number | undefined;
}

/**
 * A component of its own, because the hook has to run inside `HideableAmounts`, which
 * `CouponBalance` itself only renders. The hidden state is checked first, so the stars also
 * replace an amount that is still loading.
 */
const UsableAmount = (sum: SumProps) =>
  useAreAmountsHidden() ? <NumberText size="l">*****</NumberText> : <Amount size="l" unit="" {...sum} />;

/**
 * Takes out the label and hands the rest, `isLoading` and `value`, to `Amount` unchanged.
 */
const Total = ({ label, ...sum }: SumProps & { label: string }) => (
  <View style={styles.total}>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <Amount unit="" {...sum} />
  </View>
);

/**
 * The coloured background is positioned absolutely and rendered before the ticket, so it takes no
 * space and lies behind it. A basis of 45% lets two totals share a row with room for the gap, and
 * a total that doesn't fit wraps.
 */
const styles = StyleSheet.create({
  // Extends beyond the padding of the page, so that the colour joins the header without a gap.
  background: { position: 'absolute', top: -space.m, left: -space.l, right: -space.l, height: 108 },
  ticket: { borderRadius: radius.l, backgroundColor: colors.ticket, ...shadow.float },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: space.s,
    paddingLeft: space.xl,
    paddingRight: space.s,
  },
  usable: { paddingHorizontal: space.xl, paddingBottom: space.s },
  // Cuts off the notches at the edge of the ticket. The ticket itself can't do that, because it would lose its shadow.
  tear: { overflow: 'hidden' },
  totals: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, padding: space.xl, paddingTop: space.s },
  total: { flexGrow: 1, flexBasis: '45%' },
});
