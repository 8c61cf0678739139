/*
 * Draws a bargain on top of `useBargain`, which decides what is loaded and whether the user counts
 * as its owner. Once there is a bargain to show, the page takes the place of the loading and error
 * states. Helping and cancelling go through the same `run`, so they share one `busy` flag, and
 * helping ends with a reload that brings the new price and records. Whether the order is closed,
 * running or the user's own decides which buttons the footer offers.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { CutOneHelpRecord } from '../../../api/base/talentBargain';
import { prependServerText } from '../../../api/core/ApiResult';
import { readFlag } from '../../../api/core/fields';
import { Button } from '../../../components/controls/Button';
import { ErrorState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { canCancelCutOneItem, isCutOneClosed, type CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import { formatCampaignPrice } from '../../../services/campaigns/groupBuyTexts';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';
import { ActionAndShareRow } from '../ActionAndShareRow';
import { CUT_ONE_STATUS_LABELS } from '../activities/ActivityCard';
import { CampaignLayout, CampaignSkeleton } from '../CampaignLayout';
import { confirmAndCancelBargain } from '../cancelOrder';
import { useCampaignShare } from '../sharing/useCampaignShare';
import { BargainContent, formatBargainGoal } from './BargainContent';
import { BargainCountdown } from './BargainCountdown';
import { useBargain } from './useBargain';

/**
 * Shows a bargain (砍一刀), in which friends help to lower a price. The user who has started it and the friends see the
 * same screen.
 */
export function DrCutOneDetail() {
  const { paramError, bargain, shownBargain } = useBargain();
  const { failure, isSignedOut, reload } = bargain;
  // If the screen was opened with an order in its params, that order is shown while the full one
  // is still loading, so the states below appear only when there is nothing to show.
  if (shownBargain) return <BargainPage {...shownBargain} reload={reload} />;
  // The order of the checks matters: a signed-out user is asked to sign in before any error is
  // considered. Missing params get no retry button, because loading again can't supply them.
  return (
    <Screen scroll={false} header={<ScreenHeader title="砍一刀详情" />}>
      {isSignedOut ? (
        <SignedOutState />
      ) : paramError ? (
        <ErrorState title={paramError} />
      ) : failure ? (
        <ErrorState message={failure} onRetry={() => void reload()} />
      ) : (
        <CampaignSkeleton />
      )}
    </Screen>
  );
}

interface Props {
  order: CutOneOrder;
  /**
   * Undefined as long as the order comes from the navigation params, which carry no records here.
   */
  helpRecords?: CutOneHelpRecord[];
  /**
   * Decides between helping and cancelling: a friend gets the help button while the bargain runs,
   * the owner gets the cancel action if the order still allows it.
   */
  isOwn: boolean;
  reload: () => Promise<void>;
}

function BargainPage({ order, helpRecords, isOwn, reload }: Props) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  // Kept apart from `busy`, which is also set while a friend's help is being sent.
  const [cancelling, setCancelling] = useState(false);
  const { isPreparing, presentDrTalentShareChooser, sheet } = useCampaignShare();
  const isClosed = isCutOneClosed(order);
  // Not just the opposite of `isClosed`: an order that is neither closed nor running gets the
  // share button alone.
  const isRunning = order.status === 'ongoing';

  const handleHelpOneTap = () =>
    run(async (dialogOrigin) => {
      // Help is sent by share code, not by order id, so without a code there is no request to
      // make.
      if (!order.shareUuid) return;
      // A signed-out user can get here, because `useBargain` also loads shared bargains without a
      // login. The help isn't resumed after the login: the user has to tap again.
      if (!isLoggedIn) {
        if (await showConfirm(dialogOrigin, '需要登录', '助力需要先登录账号。', { yes: '去登录', no: '暂不' }))
          navigation.navigate('Login');
        return;
      }
      const { success, message, data, outcomeUnknown, serverText } = await apiService.helpTalentCutOneOrder(
        order.shareUuid,
      );
      const origin = { ...dialogOrigin, actionName: `「${order.title}」` };
      // A critical hit takes precedence over the server's message. If the outcome is unknown, the
      // help may have counted, so the alert doesn't call it a failure but points to the records,
      // which the reload below refreshes.
      if (success) showAlert(origin, '提示', readFlag(data?.super_crit) ? '超级暴击！' : message || '助力成功');
      else if (outcomeUnknown)
        showAlert(
          origin,
          '提示',
          prependServerText({ serverText }, '暂未收到结果，可能已经助力成功。请查看下方的助力记录。'),
        );
      else showAlert(origin, '助力失败', message || '请稍后重试');
      // Runs after a failure too, since the records are where the user can see how an unknown
      // outcome ended.
      await reload();
    });

  const handleCancelCutOne = () =>
    run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: `「${order.title}」` };
      // Set before the question is asked, so it is already true while the confirmation is open.
      setCancelling(true);
      const done = await confirmAndCancelBargain(origin, order);
      setCancelling(false);
      // `done` is the message to show. It is undefined if the user declined or has already seen an
      // error, and then the page stays open. After a cancellation, the screen is left when the
      // user presses the button, so nothing is reloaded here.
      if (done) showAlert(origin, '提示', done, [{ text: '好的', onPress: navigation.goBack }]);
    });

  // Shared by the footer and the header, so both open the same chooser. The invitation is built on
  // each press, from the order as it is shown then.
  const share = {
    label: isOwn && isRunning ? '分享邀请好友助力' : '分享邀请助力',
    busy: isPreparing,
    onPress: () => void presentDrTalentShareChooser(createInvitation(order)),
  };
  // A closed order loses its share action in the header as well as in the footer. The countdown
  // needs both a running order and an end time, and a status without a label of its own is shown
  // as running.
  return (
    <>
      <CampaignLayout
        title="砍一刀详情"
        images={order.images ?? [order.image]}
        status={CUT_ONE_STATUS_LABELS[order.status] ?? CUT_ONE_STATUS_LABELS.ongoing}
        isSharing={isPreparing}
        onShare={isClosed ? undefined : share.onPress}
        reload={reload}
        edgeContent={isRunning && order.endTime ? <BargainCountdown end={order.endTime} /> : undefined}
        footer={
          isClosed ? (
            <Button disabled kind="ink" label="订单已关闭" />
          ) : isRunning && !isOwn ? (
            <ActionAndShareRow
              action={{ label: busy ? '提交中…' : '一键助力', busy, onPress: () => void handleHelpOneTap() }}
              share={share}
            />
          ) : (
            <Button {...share} />
          )
        }
      >
        <BargainContent
          order={order}
          helpRecords={helpRecords}
          isOwn={isOwn}
          cancelling={cancelling}
          onCancel={isOwn && canCancelCutOneItem(order) ? () => void handleCancelCutOne() : undefined}
        />
      </CampaignLayout>
      {sheet}
    </>
  );
}

function createInvitation(order: CutOneOrder) {
  // The share code falls back to an empty string, so that the query params are all strings, like
  // the converted id.
  const { id, shareUuid = '', title, currentPrice } = order;
  // Used for both the detail lines and the card description, so the two can't show different
  // prices.
  const offer = `当前 ¥${formatCampaignPrice(currentPrice)}，${formatBargainGoal(order)}`;
  return {
    miniPagePath: 'packageActivity/pages/dr-cut-one-detail/index',
    queryParams: { id: String(id), shareUuid },
    headline: `【砍一刀】${title}`,
    detailLines: [offer, '好友通过小程序分享卡片进入即可助力（需登录），无需输入助力码。'],
    wechatCardTitle: title || '砍一刀',
    wechatCardDesc: `${offer} · 打开分享链接即可助力`,
    actionTitle: '砍一刀邀请',
  };
}
