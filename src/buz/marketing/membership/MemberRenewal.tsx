/*
 * Shows the current membership, a choice of plans and the benefits, with the price of the chosen
 * plan in the footer. The route's params only give the starting state; after a confirmed payment
 * the new expiry date is worked out and kept in local state, which the status card and the button
 * read. The chosen plan is stored as its number of months, and price, question and expiry date all
 * follow from that.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { CornerDecoration } from '../../../components/base/CornerDecoration';
import { Gradient } from '../../../components/base/Gradient';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { PriceBar } from '../PriceBar';
import { SampleDataPage } from '../SampleDataPage';
import { calculateExpireDate, MEMBERSHIP_PLANS } from './plans';

/**
 * The texts are used as keys in the list and must differ.
 */
const BENEFITS = ['专属客服支持', '优先订单处理', '数据报表分析', '营销推广支持'];

/** Lets the merchant choose a membership plan. No money is taken yet, and a renewal is lost when the page is closed. */
export function MemberRenewal() {
  const { isMember = false, memberExpireDate } = useParams('MemberRenewal');
  const { goBack } = useAppNavigation();
  // Membership and date are kept together, so one update changes both and the card can't show a
  // member with the old date in between.
  const [membership, setMembership] = useState({ isMember, until: memberExpireDate });
  // Starts with the first plan, the one for a single month.
  const [months, setMonths] = useState(MEMBERSHIP_PLANS[0]!.months);
  // The lookup can't fail, because the months come from this same list. It also returns the list's
  // own object, which lets the options compare by identity to find the selected one. Two plans of
  // equal length would break this, as only the first could be found.
  const plan = MEMBERSHIP_PLANS.find((each) => each.months === months)!;

  // Works with the plan and the months of the render in which the button was pressed, so the
  // question, the new date and the final message agree even though there is a wait in between.
  const handlePay = async () => {
    const origin = { ...createDialogOrigin(), actionName: '会员续费' };
    const question = `确认支付 ¥${plan.price} 开通${months}个月会员？`;
    // Nothing has been changed up to here, so declining leaves membership and plan as they were.
    if (!(await showConfirm(origin, '确认支付', question, { yes: '确认支付', no: '取消' }))) return;
    // Only a current member's date counts. A member until 2025-01-31 who buys one month gets
    // 2025-03-03, since February has no 31st and the days run over. For anyone else the date is
    // withheld, even if the params brought one, so that the term starts today.
    const until = calculateExpireDate(months, membership.isMember ? membership.until : undefined);
    // Set before the message appears, so the card behind it already shows the new date. A further
    // renewal would extend from this date.
    setMembership({ isMember: true, until });
    // The page is left from the button of the message, so the new date can be read first.
    showAlert(origin, '支付成功', `会员已续费${months}个月，到期时间：${until}`, [{ text: '确定', onPress: goBack }]);
  };

  return (
    <SampleDataPage
      title="会员续费"
      footer={
        <PriceBar
          amountLabel="需支付："
          amount={plan.price}
          label={membership.isMember ? '立即续费' : '立即开通'}
          onPress={() => void handlePay()}
        />
      }
    >
      <MembershipStatus {...membership} />
      <Section hasNoCard title="选择套餐">
        <View accessibilityRole="radiogroup" style={styles.plans}>
          {MEMBERSHIP_PLANS.map((each) => (
            <PlanOption key={each.months} {...each} isSelected={each === plan} onPress={() => setMonths(each.months)} />
          ))}
        </View>
      </Section>
      <Section title="会员权益">
        {BENEFITS.map((benefit) => (
          <ListRow key={benefit} icon="xhuangjinhuiyuan" iconColor="warning" label={benefit} />
        ))}
      </Section>
    </SampleDataPage>
  );
}

/**
 * Without a membership the card is plain, with a grey disc. The gradient is laid over the whole
 * card and comes first, so that the icon and the words are drawn on top of it; the card's hidden
 * overflow cuts it to the rounded corners. A member whose date is missing gets the general line
 * about benefits in place of an expiry date.
 */
function MembershipStatus({ isMember, until }: { isMember: boolean; until?: string }) {
  const { isNarrow } = useScreenSize();
  const textColor = isMember ? 'onGold' : 'text';
  return (
    <View style={styles.status}>
      {isMember && <Gradient colors={[colors.gold, colors.ember]} style={StyleSheet.absoluteFill} />}
      {/* The decoration is small, so that it doesn't reach the expiry date. */}
      {isMember && <CornerDecoration size={isNarrow ? 110 : 170} overflow={{ right: 37, top: isNarrow ? 27 : 41 }} />}
      <View style={[styles.disc, !isMember && styles.grey]}>
        <Icon name="xhuangjinhuiyuan" size={28} color={isMember ? 'gold' : 'onAccent'} />
      </View>
      <View style={styles.words}>
        <AppText kind="button" color={textColor}>
          {isMember ? '当前会员' : '暂未开通会员'}
        </AppText>
        <AppText kind="small" color={textColor}>
          {isMember && until ? `到期时间：${until}` : '开通会员享受更多权益'}
        </AppText>
      </View>
    </View>
  );
}

interface PlanProps {
  months: number;
  price: number;
  originalPrice: number;
  /**
   * An amount in yuan, not a percentage: 297 − 267 = 30 for three months. It is stored beside the
   * two prices, so all three must be changed together.
   */
  discount: number;
  isSelected: boolean;
  onPress: () => void;
}

/**
 * The saving and the former price are left out when there is nothing to save, as with one month at
 * 99 for 99. The average is rounded to whole yuan: 267 / 3 = 89 for three months and 888 / 12 = 74
 * for twelve. The label names months and price in words, for those who hear the page.
 */
const PlanOption = ({ months, price, originalPrice, discount, isSelected, onPress }: PlanProps) => (
  <ChoiceCard
    onPage
    label={`${months}个月，${price} 元`}
    selected={isSelected}
    endContent={
      discount > 0 ? (
        <View style={styles.saved}>
          <AppText kind="caption" strong color="onGold">
            省¥{discount}
          </AppText>
        </View>
      ) : null
    }
    style={styles.plan}
    onPress={onPress}
  >
    <View style={styles.words}>
      <AppText kind="title">{months}个月</AppText>
      <Amount size="m" decimals="shortest" value={price} formerPrice={originalPrice === price ? null : originalPrice} />
      <AppText kind="small" color="textSoft">
        月均¥{Math.round(price / months)}
      </AppText>
    </View>
  </ChoiceCard>
);

/**
 * The options start from 45% of the width, which leaves room for the gap, so two fit in a row and
 * grow to fill it. The saving sits in the top right corner, its outer corner as round as the
 * card's.
 */
const styles = StyleSheet.create({
  status: {
    minHeight: 84,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    overflow: 'hidden',
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  disc: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onGold,
  },
  grey: { backgroundColor: colors.off },
  words: { flex: 1 },
  plans: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  plan: { flexGrow: 1, flexBasis: '45%', minHeight: 112, alignItems: 'flex-start' },
  saved: {
    position: 'absolute',
    top: 0,
    right: 0,
    paddingVertical: space.xxs,
    paddingHorizontal: space.s,
    borderTopRightRadius: radius.l,
    borderBottomLeftRadius: radius.m,
    backgroundColor: colors.gold,
  },
});
