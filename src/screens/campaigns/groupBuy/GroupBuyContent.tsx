/*
 * Shows the body of the group buy page, from the product and its price through the progress to the
 * members. It changes nothing itself: the receiver and the cancellation are left to the two
 * callbacks. `order` describes the group, while `groupBuy` adds the user's relation to it.
 * `isParticipant` then selects between the starter's view, with the address, and the view of
 * someone who was invited.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { GroupSeats } from '../../../components/figures/GroupSeats';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { Icon } from '../../../components/icons/Icon';
import { colors, FILL_ROW, radius, space } from '../../../components/tokens';
import {
  canStarterPayGroupBuy,
  getGroupBuyDisplayStatus,
  groupBuyPromoterCancelActionLabel,
  isGroupBuyClosed,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { formatTracking } from '../../../services/campaigns/groupBuyTexts';
import { ProductDescription } from '../ProductDescription';
import { GroupBuyAddress } from './GroupBuyAddress';
import { GroupBuyMembers } from './GroupBuyMembers';
import type { GroupBuy } from './useGroupBuy';

interface Props {
  groupBuy: GroupBuy;
  order: GroupBuyOrder;
  /**
   * While this is true, the cancel link shows a waiting text and can't be pressed.
   */
  cancelling: boolean;
  /**
   * Reached only from the starter's view, since the address part is left out for participants.
   */
  onChooseReceiver: () => void;
  /** Set this only if the user can cancel the order. */
  onCancel?: () => void;
}

/** Larger groups are shown as a progress bar only, without a symbol for each member. */
const MAX_SEATS = 6;

export function GroupBuyContent({ groupBuy, order, cancelling, onChooseReceiver, onCancel }: Props) {
  const { isParticipant, canJoin, participation, roster } = groupBuy;
  const { groupCount, participants } = order;
  // Used for the hint and the progress part. `getTip` reads `order.status` itself, so don't assume
  // that both values are the same.
  const status = getGroupBuyDisplayStatus(order);
  // The result is a text or `false`. For a starter whose group has succeeded it is `false`, and if
  // the order has no `specLabel` either, the whole line is left out.
  const hint = isParticipant ? canJoin && '登录后底部参团。' : status === 'ongoing' && '好友通过分享卡片即可参团。';
  const tip = getTip(groupBuy, order);
  // Groups of 1 to 6 get symbols in addition to the bar. With 2 of 5 members, the bar is at 40
  // percent and the text says that 3 are missing. With 2 of 8, there is only the bar, at 25
  // percent. A `groupCount` of 0 gives a full bar, which avoids a division by zero, and `Math.max`
  // prevents a negative number if more people have joined than needed.
  return (
    <>
      <View style={styles.names}>
        <AppText kind="heading" accessibilityRole="header">
          {order.title}
        </AppText>
        {(order.specLabel || hint) && (
          <View style={styles.line}>
            {order.specLabel && (
              <AppText kind="small" color="textSoft" style={FILL_ROW}>
                规格：{order.specLabel}
              </AppText>
            )}
            {hint && order.shareUuid !== '' && (
              <AppText kind="small" color="warning">
                {hint}
              </AppText>
            )}
          </View>
        )}
        {order.description && <AppText color="textSoft">{order.description}</AppText>}
      </View>
      <View style={styles.prices}>
        <View style={FILL_ROW}>
          <Amount
            value={order.currentPrice}
            formerPrice={order.originalPrice}
            size="l"
            decimals="shortest"
            color="accentText"
          />
        </View>
        <View style={styles.size}>
          <AppText strong color="accentText">
            <NumberText color="accentText">{groupCount}</NumberText>人拼
          </AppText>
        </View>
      </View>
      {!isParticipant && <GroupBuyAddress order={order} onPress={onChooseReceiver} />}
      <View style={styles.progress}>
        <View style={styles.ends}>
          <AppText kind="title">拼团进度</AppText>
          <NumberText>
            {participants}/{groupCount}
            <AppText kind="small" strong>
              人
            </AppText>
          </NumberText>
        </View>
        {groupCount > 0 && groupCount <= MAX_SEATS && <GroupSeats taken={participants} total={groupCount} />}
        <ProgressBar thin label="拼团进度" percent={groupCount > 0 ? (participants / groupCount) * 100 : 100} />
        {status === 'success' && (
          <AppText strong center color="success">
            {formatSuccessHint(participation ?? order)}
          </AppText>
        )}
        {status === 'ongoing' && (
          <AppText strong center color="accentText">
            还差 {Math.max(0, groupCount - participants)} 人成团
          </AppText>
        )}
      </View>
      {tip && (
        <View style={styles.tip}>
          <Icon name="xjinggao" size={18} color="warning" />
          <AppText kind="small" color="warning" style={styles.fill}>
            {tip}
          </AppText>
        </View>
      )}
      {onCancel && (
        <TextLink
          label={cancelling ? '处理中…' : groupBuyPromoterCancelActionLabel(order)}
          color="textSoft"
          disabled={cancelling}
          style={styles.cancel}
          onPress={onCancel}
        />
      )}
      <ProductDescription html={order.detailContent} />
      <GroupBuyMembers order={order} roster={roster} participation={participation} isParticipant={isParticipant} />
    </>
  );
}

/** Returns a hint about the user's next step, or an empty text if there is none. */
function getTip({ isParticipant, participation, isParticipationUnknown }: GroupBuy, order: GroupBuyOrder): string {
  // This must come first, because the checks below would otherwise suggest a next step for a group
  // that is already complete or closed.
  if (order.status === 'success' || isGroupBuyClosed(order)) return '';
  // The same condition makes `handleShare` refuse to share, so the tip and the button agree.
  if (!isParticipant) return canStarterPayGroupBuy(order) ? '先支付，再分享。' : '邀请好友参团（需登录）。';
  // Unknown isn't the same as not joined. Without this line, a user who has joined could be told
  // to sign in and join, just because a request has failed.
  if (isParticipationUnknown) return '';
  if (participation?.paymentStatus === 'paid') return '已参团。';
  // Users without a participation also end here, as do those with any other payment status, and
  // get the last text.
  return participation?.paymentStatus === 'pending' ? '请完成支付。' : '参团需登录。';
}

/**
 * Returns the hint for a successful group buy. It contains the tracking number if the parcel has been shipped.
 *
 * Each participant gets a parcel of their own: pass the participant's record, or the order if there is none.
 */
const formatSuccessHint = (parcel: { deliveryStatus?: string; shippingCompany?: string; trackingNo?: string }) =>
  parcel.deliveryStatus?.trim() === 'shipped' ? `已成团 · 已发货 ${formatTracking(parcel)}`.trim() : '已成团 · 待发货';

/**
 * `line` and `prices` may wrap, so on a narrow screen the group size moves below the price instead
 * of being squeezed. `fill` lets the tip use the width beside its icon and break into several
 * lines.
 */
const styles = StyleSheet.create({
  names: { gap: space.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s },
  fill: { flexGrow: 1, flexShrink: 1 },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.m },
  size: {
    alignSelf: 'center',
    paddingVertical: space.xs,
    paddingHorizontal: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.accentSoft,
  },
  progress: { gap: space.m, padding: space.l, borderRadius: radius.l, backgroundColor: colors.background },
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  tip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  cancel: { alignSelf: 'center' },
});
