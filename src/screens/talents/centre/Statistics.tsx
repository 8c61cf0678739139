/*
 * Draws two plates on a gradient: earnings above, referral counts and links to the coupon and
 * withdrawal screens below. The figures go from `talent` straight to the amounts, without any
 * calculation or fallback here. `isLoading` travels beside them, so that a missing value can be
 * told apart from one that is still loading. The earnings and the button that hides them sit in
 * the same HideableAmounts, and the counts are outside it.
 */
import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { Touchable } from '../../../components/base/Touchable';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { HideableAmounts, HideAmountsButton } from '../../../components/figures/HideableAmounts';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { PromoterCenter } from '../../../services/talents/promoterCenter';
import type { TalentTheme } from '../talentTheme';

interface Props {
  /**
   * Undefined during the first load and after it has failed. The figures are then passed on as
   * `undefined`, not as 0, so that unknown earnings aren't presented as none.
   */
  talent?: PromoterCenter;
  /**
   * Needed in addition to `talent`, because a missing talent alone doesn't tell whether the data
   * is still coming or could not be loaded.
   */
  isLoading: boolean;
  theme: TalentTheme;
}

/** The talent's earnings, and the number of users and merchants who have joined through them. */
export function Statistics({ talent, isLoading, theme }: Props) {
  const navigation = useAppNavigation();
  // HideAmountsButton has to stay inside HideableAmounts together with the amounts it controls.
  // The lower plate is left outside on purpose of layout and scope: it shows numbers of people,
  // not money. Both counts open the same screen, which gets the kind of list through `type`.
  return (
    <Gradient colors={theme.gradient} style={styles.card}>
      <CornerDecoration size={180} overflow={{ right: 20, top: 72 }} opacity={0.25} />
      <HideableAmounts>
        <View style={styles.head}>
          <AppText kind="button" color="onGold" accessibilityRole="header" style={styles.fill}>
            达人统计
          </AppText>
          <HideAmountsButton color="onGold" />
        </View>
        <View style={styles.plate}>
          <View style={styles.sums}>
            <Earnings label="昨日收益" value={talent?.yesterdayEarnings} isLoading={isLoading} />
            <Earnings label="本月收益" value={talent?.monthEarnings} isLoading={isLoading} />
            <Earnings label="累计收益" value={talent?.totalEarnings} isLoading={isLoading} />
          </View>
        </View>
      </HideableAmounts>
      <View style={[styles.plate, styles.lower]}>
        <View style={styles.tiles}>
          <ReferralCount
            label="推荐用户"
            count={talent?.referredUserCount}
            isLoading={isLoading}
            theme={theme}
            onPress={() => navigation.navigate('ReferralUsers', { type: 'user' })}
          />
          <ReferralCount
            label="推荐商家"
            count={talent?.referredMerchantCount}
            isLoading={isLoading}
            theme={theme}
            onPress={() => navigation.navigate('ReferralUsers', { type: 'merchant' })}
          />
        </View>
        <AppText kind="small" color="textSoft" style={styles.tip}>
          达人收益自动转入消费券余额，可用于消费及提现
        </AppText>
        <View style={styles.links}>
          <TextLink hasArrow color={theme.text} label="消费券管理" onPress={() => navigation.navigate('Coupon')} />
          <TextLink
            hasArrow
            color={theme.text}
            label="去提现"
            onPress={() => navigation.navigate('UnifiedWithdraw', { role: 'consumer', stack: 'life' })}
          />
        </View>
      </View>
    </Gradient>
  );
}

interface EarningsProps {
  label: string;
  value?: Numeric;
  isLoading: boolean;
}

/**
 * One of the three columns of the upper plate. `value` may be undefined, and Amount receives it
 * together with `isLoading`.
 */
const Earnings = ({ label, value, isLoading }: EarningsProps) => (
  <View style={styles.sum}>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <Amount size="m" unit="" isLoading={isLoading} value={value} />
  </View>
);

interface ReferralCountProps {
  label: string;
  /**
   * Undefined means unknown, while 0 is a real result: nobody has joined yet.
   */
  count?: Numeric;
  isLoading: boolean;
  theme: TalentTheme;
  onPress: () => void;
}

/**
 * The label for screen readers compares with `undefined` instead of testing for a falsy value, so
 * a count of 0 is still read out as '推荐用户，0人'. An unknown count leaves just the label, without a
 * number. `decimals` is 0 because people are counted in whole numbers.
 */
const ReferralCount = ({ label, count, isLoading, theme, onPress }: ReferralCountProps) => (
  <Touchable
    accessibilityLabel={count === undefined ? label : `${label}，${count}人`}
    pressEffect="shrink"
    style={[styles.tile, { backgroundColor: colors[theme.softBackground] }]}
    onPress={onPress}
  >
    <View style={styles.row}>
      <AppText kind="small" strong style={styles.fill}>
        {label}
      </AppText>
      <Icon name="xyoujiantou" size={18} color={theme.text} />
    </View>
    <Amount size="m" unit="人" decimals={0} isLoading={isLoading} value={count} />
    <AppText kind="caption" color="textSoft">
      点击查看名单
    </AppText>
  </Touchable>
);

/**
 * `lower` must come after `plate` in the style array: it squares the upper corners and rounds the
 * lower ones, so that the two plates join into one sheet. The minimum width of 29% lets three sums
 * share a row: 3 × 29 = 87%, which leaves 13% for the two gaps, and `flexGrow` then spreads the
 * rest. With 33% there would be hardly any room for the gaps, and the third sum would wrap.
 * `overflow: 'hidden'` on the card cuts off the decoration that reaches past its edge.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden', padding: space.s, paddingTop: space.xs, borderRadius: radius.l },
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  head: { minHeight: 52, flexDirection: 'row', alignItems: 'center', paddingLeft: space.m },
  plate: {
    paddingTop: space.l,
    paddingHorizontal: space.m,
    borderTopLeftRadius: radius.m,
    borderTopRightRadius: radius.m,
    backgroundColor: colors.card,
  },
  lower: {
    borderTopLeftRadius: 0,
    borderTopRightRadius: 0,
    borderBottomLeftRadius: radius.m,
    borderBottomRightRadius: radius.m,
  },
  // Long amounts wrap to the next line instead of being cut.
  sums: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, paddingHorizontal: space.xs },
  sum: { flexGrow: 1, minWidth: '29%' },
  tiles: { flexDirection: 'row', gap: space.s },
  tile: { flex: 1, padding: space.m, paddingLeft: space.l, borderRadius: radius.m },
  tip: { paddingTop: space.l, paddingHorizontal: space.xs },
  links: { flexDirection: 'row', gap: space.xl, paddingHorizontal: space.xs, paddingVertical: space.xs },
});
