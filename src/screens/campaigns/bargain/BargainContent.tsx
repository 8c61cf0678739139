/*
 * Lays out the details of one bargain, from its name and prices through the progress and the
 * helpers to the product description. What appears depends on the order: the progress is shown
 * only while it is ongoing, and the weighted head count only if the order has a target for it. The
 * hints are worded differently for the user's own bargain and for a friend's. There is no state
 * here; the functions below derive the texts and the remaining amount from the order on each
 * render.
 */
import { StyleSheet, View } from 'react-native';

import type { CutOneHelpRecord } from '../../../api/base/talentBargain';
import { readNumber } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { ProgressBar } from '../../../components/figures/ProgressBar';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { cutOneProgress } from '../../../services/campaigns/activeOrders';
import {
  CUT_ONE_WEIGHTED_HEAD_POLICY_APP,
  isCutOneClosed,
  type CutOneOrder,
} from '../../../services/campaigns/cutOneOrder';
import { formatCampaignPrice } from '../../../services/campaigns/groupBuyTexts';
import { subtractYuan } from '../../../services/formats/money';
import { ProductDescription } from '../ProductDescription';
import { BargainHelpers } from './BargainHelpers';

interface Props {
  order: CutOneOrder;
  /**
   * Handed on to BargainHelpers, which treats undefined and an empty list differently.
   */
  helpRecords?: CutOneHelpRecord[];
  isOwn: boolean;
  /**
   * Only changes the label of the cancel link and disables it. Whether the link is there at all
   * depends on onCancel.
   */
  cancelling: boolean;
  /** Set this only if the user can cancel the bargain. */
  onCancel?: () => void;
}

export function BargainContent({ order, helpRecords, isOwn, cancelling, onCancel }: Props) {
  // A missing sum counts as 0, while a missing target hides the head count. The sum shown is kept
  // between 0 and the target: with a target of 5, a sum of 7 shows as 5/5 and a negative one as
  // 0/5.
  const { targetHelpHeads, helpHeadSum = 0 } = order;
  const isRunning = order.status === 'ongoing';
  // An empty text means that there is no tip, and the warning box is then left out.
  const tip = getTip(order, isOwn);
  return (
    <>
      <View style={styles.names}>
        <AppText kind="heading" accessibilityRole="header">
          {order.title}
        </AppText>
        {order.specLabel && (
          <AppText kind="small" color="textSoft">
            规格：{order.specLabel}
          </AppText>
        )}
        {order.description && <AppText color="textSoft">{order.description}</AppText>}
        {isRunning && order.shareUuid && (
          <AppText kind="caption" color="textFaint">
            {getInvitationHint(isOwn, targetHelpHeads !== undefined)}
          </AppText>
        )}
      </View>
      <View>
        <AppText strong color="accentText">
          {formatBargainGoal(order)}
        </AppText>
        <Amount size="l" value={order.currentPrice} formerPrice={order.originalPrice} decimals="shortest" />
        {targetHelpHeads && <AppText strong>{targetHelpHeads}人砍单必成功</AppText>}
      </View>
      {isRunning && (
        <View style={styles.part}>
          <View style={styles.ends}>
            <AppText kind="title">砍价进度</AppText>
            <AppText>
              还需 <Amount value={getAmountLeft(order)} color="accentText" />
            </AppText>
          </View>
          <ProgressBar label="砍价进度" percent={cutOneProgress(order).pct} />
          {targetHelpHeads && (
            <>
              <AppText kind="small" strong>
                加权人头 {Math.min(targetHelpHeads, Math.max(0, helpHeadSum))}/{targetHelpHeads}（满则必成）
              </AppText>
              <AppText kind="caption" color="textFaint">
                {CUT_ONE_WEIGHTED_HEAD_POLICY_APP}
              </AppText>
            </>
          )}
        </View>
      )}
      <BargainHelpers count={order.helpCount} helpRecords={helpRecords} />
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
          label={cancelling ? '处理中…' : '取消砍一刀'}
          color="textSoft"
          disabled={cancelling}
          style={styles.cancel}
          onPress={onCancel}
        />
      )}
      <ProductDescription html={order.detailContent} />
    </>
  );
}

/**
 * Only a target that reads as exactly 0 is announced as free. A target that can't be read takes
 * the second form, with the price text left to formatCampaignPrice.
 */
export const formatBargainGoal = ({ targetPrice }: CutOneOrder): string =>
  readNumber(targetPrice) === 0 ? '砍到 0 元免费拿' : `砍到 ¥${formatCampaignPrice(targetPrice)}`;

/** Returns undefined if one of the prices is missing. */
function getAmountLeft({ currentPrice, targetPrice }: CutOneOrder): number | undefined {
  const current = readNumber(currentPrice);
  const target = readNumber(targetPrice);
  // The check is for null because 0 is a valid price. A current price of 12 and a target of 10
  // leave 2; at 9 the result is 0, not -1. The subtraction is left to subtractYuan because plain
  // JavaScript numbers are inexact: 0.3 - 0.1 gives 0.19999999999999998.
  return current === null || target === null ? undefined : Math.max(0, subtractYuan(current, target));
}

/**
 * Explains how friends can help, with an extra part on weighted heads if the order has a target
 * for them. The caller shows it only while the bargain is ongoing and has a share id.
 */
function getInvitationHint(isOwn: boolean, hasHeads: boolean): string {
  if (isOwn)
    return hasHeads
      ? '好友通过分享卡片即可助力。拉新人头加成：需对方近期新注册、注册时已绑定您为推荐人、且从未帮他人砍过（满足时随机 2～3 人头，约 1% 五人头暴击）。'
      : '好友通过分享卡片即可助力。';
  return hasHeads
    ? '登录后底部可助力。多数情况每次计 1 个加权人头；满足发起方拉新条件时可能多计。'
    : '登录后底部可助力。';
}

/**
 * The order of the checks matters. A closed bargain has no tip for anyone, so that comes first.
 * After that, a friend gets a tip only while the bargain is ongoing, and the last line is reached
 * only for the user's own bargain.
 */
function getTip(order: CutOneOrder, isOwn: boolean): string {
  if (isCutOneClosed(order)) return '';
  if (!isOwn) return order.status === 'ongoing' ? '登录后可助力，也可转发邀请。' : '';
  // Once the bargain has succeeded and only the payment is pending, the user is no longer asked to
  // invite friends.
  return order.status === 'success' && order.paymentStatus === 'pending' ? '' : '邀请好友助力（需登录）。';
}

/**
 * The baseline alignment in ends lines up texts of different sizes. In the tip, fill gives the
 * text the width left beside the icon, so a long tip wraps.
 */
const styles = StyleSheet.create({
  names: { gap: space.xs },
  part: { gap: space.s },
  ends: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between' },
  tip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  fill: { flex: 1 },
  cancel: { alignSelf: 'center' },
});
