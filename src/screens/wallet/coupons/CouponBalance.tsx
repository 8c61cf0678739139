import { StyleSheet, View } from 'react-native';

import type { ConsumerAccount } from '../../../api/account/profile';
import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { Gradient } from '../../../components/base/Gradient';
import { HiddenFigures, HideButton, useHidden } from '../../../components/figures/HiddenFigures';
import { Money } from '../../../components/figures/Money';
import { TearLine } from '../../../components/lists/TearLine';
import { colors, radius, shadow, space } from '../../../components/tokens';

interface Props {
  account: ConsumerAccount | null;
  /** It is on its way. */
  coming: boolean;
}

/** What somebody owns, on coupon paper that lies over the coloured head of the page. */
export const CouponBalance = ({ account, coming }: Props) => (
  <HiddenFigures>
    <View>
      <Gradient name="shop" style={styles.ground} />
      <View style={styles.ticket}>
        <View style={styles.head}>
          <AppText kind="title">可用消费券</AppText>
          <HideButton />
        </View>
        <View style={styles.usable}>
          <Usable coming={coming} value={account?.coupon_balance} />
        </View>
        <View style={styles.tear}>
          <TearLine color="ticketLine" />
        </View>
        <View style={styles.totals}>
          <Total label="累计订单金额" coming={coming} value={account?.consumed_amount} />
          <Total label="历史消费券总额" coming={coming} value={account?.returned_amount} />
        </View>
      </View>
    </View>
  </HiddenFigures>
);

interface SumProps {
  coming: boolean;
  value: number | undefined;
}

const Usable = (sum: SumProps) => (useHidden() ? <Figure size="l">*****</Figure> : <Money size="l" unit="" {...sum} />);

const Total = ({ label, ...sum }: SumProps & { label: string }) => (
  <View style={styles.total}>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <Money unit="" {...sum} />
  </View>
);

const styles = StyleSheet.create({
  // Wider than the page's content, so that it joins the head above it.
  ground: { position: 'absolute', top: -space.m, left: -space.l, right: -space.l, height: 108 },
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
  // The notches end at the paper's edge, which its shadow needs to be open.
  tear: { overflow: 'hidden' },
  totals: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, padding: space.xl, paddingTop: space.s },
  total: { flexGrow: 1, flexBasis: '45%' },
});
