/*
 * Shows the page of one group buy and runs its actions. The outer component loads the data and
 * shows a signed-out, error or loading state until there is an order. The inner one then passes
 * the order and the callbacks to the content and the footer. Paying, joining, cancelling and
 * opening the order information share one `run`, so they can't overlap. Joining and the order
 * information may wait for the server, so they check that the page is still visible before they
 * open anything.
 */
import { useState } from 'react';

import { REQUEST_FAILED_MESSAGE } from '../../../api/core/ApiResult';
import { ErrorState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import {
  canStarterPayGroupBuy,
  groupBuyPromoterCanCancelOrExit,
  isGroupBuyClosed,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { formatCampaignPrice, getGroupBuyStatusLabel } from '../../../services/campaigns/groupBuyTexts';
import { SERVER_STATE_TIMEOUT_MS } from '../../../services/exactlyOnce/actionStatus';
import { callWithTimeout } from '../../../services/exactlyOnce/withTimeout';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';
import { CampaignLayout, CampaignSkeleton } from '../CampaignLayout';
import { confirmAndCancelGroupBuy } from '../cancelOrder';
import { useCampaignShare } from '../sharing/useCampaignShare';
import { GroupBuyContent } from './GroupBuyContent';
import { GroupBuyFooter } from './GroupBuyFooter';
import { GroupBuyOrderInfoSheet } from './GroupBuyOrderInfoSheet';
import { isParticipating } from './participation';
import { useChangeAddressOrJoin } from './useChangeAddressOrJoin';
import { useGroupBuy, type GroupBuy } from './useGroupBuy';
import { usePayGroupBuy } from './usePayGroupBuy';

/**
 * Shows a group buy (拼团), in which friends order together at a lower price. The user who has started it and those who
 * join see the same screen.
 */
export function DrGroupBuyDetail() {
  const groupBuy = useGroupBuy();
  const { order, group, paramError } = groupBuy;
  // This comes first, so an order that is present stays on the screen even if `group.failure` is
  // set.
  if (order) return <GroupBuyPage groupBuy={groupBuy} order={order} />;
  // The order of the cases matters: a wrong parameter is checked before a failed request, because
  // loading again can't correct it. That state therefore has no retry button.
  return (
    <Screen scroll={false} header={<ScreenHeader title="拼单详情" />}>
      {group.isSignedOut ? (
        <SignedOutState />
      ) : paramError ? (
        <ErrorState title={paramError} />
      ) : group.failure ? (
        <ErrorState message={group.failure} onRetry={() => void group.reload()} />
      ) : (
        <CampaignSkeleton />
      )}
    </Screen>
  );
}

/**
 * A component of its own, so that `order` is always set here and the hooks that need it can be
 * called unconditionally.
 */
function GroupBuyPage({ groupBuy, order }: { groupBuy: GroupBuy; order: GroupBuyOrder }) {
  // `isParticipant` separates the invited user's view from the starter's. It doesn't prove that
  // the user has joined: `isParticipating` decides that from the participation.
  const { isParticipant, reload } = groupBuy;
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  /** Paying, cancelling and joining must not run at the same time. */
  const { busy, run } = useOneAtATime();
  // Kept apart from `busy`, which also covers paying and joining. Only this value changes the text
  // of the cancel link.
  const [cancelling, setCancelling] = useState(false);
  // True isn't enough to show the sheet, which is rendered only while the order's status is
  // 'success'.
  const [isInfoOpen, setIsInfoOpen] = useState(false);
  const receiver = useChangeAddressOrJoin(order, groupBuy.group.setData);
  const { isCreating, handlePayGroupBuy } = usePayGroupBuy(groupBuy);
  const { isPreparing, presentDrTalentShareChooser, sheet } = useCampaignShare();

  const confirmSignIn = async (text: string, no: string) => {
    // If the user declines, nothing happens and the action ends. `no` is the label of that button.
    if (await showConfirm(createDialogOrigin(), '需要登录', text, { yes: '去登录', no })) navigation.navigate('Login');
  };

  /** Returns the user's participation. If it is unknown, because a request has failed, asks the server again. */
  const getParticipation = async () => {
    const { participation, isParticipationUnknown, reloadMembers } = groupBuy;
    // A known participation needs no request. It may still be undefined, which together with
    // `success: true` means that there is no record for this user.
    if (!isParticipationUnknown) return { success: true, participation };
    // The time limit matters because callers hold the shared `run` while they wait, which blocks
    // the other actions. The rest of the response is passed on, so that callers can tell a missing
    // record from a failed request.
    const { data, ...response } = await callWithTimeout(SERVER_STATE_TIMEOUT_MS, reloadMembers());
    return { ...response, participation: data?.participation };
  };

  const openOrderInfo = async (origin: DialogOrigin) => {
    if (!isLoggedIn) return confirmSignIn('请先登录。', '取消');
    if (isParticipant) {
      // A missing participation has two meanings. After a successful answer, the user has no
      // record. After a failure, the server's message is shown, or a general one if it is empty.
      // If a login is required, no alert is shown here.
      const { participation, success, message, requiresLogin } = await getParticipation();
      if (requiresLogin) return;
      if (!participation)
        return showAlert(origin, '提示', success ? '未找到参团记录。' : message || REQUEST_FAILED_MESSAGE);
    }
    // The user may have left the page during the request, and the sheet must not open then.
    if (origin.isPageVisible()) setIsInfoOpen(true);
  };

  // The order's state decides what a press does. A closed group does nothing, a successful one
  // opens the order information instead, and a starter who still has to pay is told to do so
  // first. Only the remaining cases open the share chooser, which doesn't go through `run`.
  const handleShare = () => {
    if (isGroupBuyClosed(order)) return;
    if (order.status === 'success') return void run(openOrderInfo);
    if (!isParticipant && canStarterPayGroupBuy(order))
      return presentAlert('提示', '请先完成支付，支付成功后拼团正式发起，再分享邀请好友参团。');
    void presentDrTalentShareChooser(createInvitation(order));
  };

  const handleJoinGroupBuy = async (origin: DialogOrigin) => {
    const { id, shareUuid } = order;
    // Checks that need no request come first. A user who is signed out is asked to sign in before
    // the server is asked about the participation.
    if (!id || !shareUuid) return presentAlert('提示', '缺少拼团信息，请稍后重试');
    if (!isLoggedIn) return confirmSignIn('参团需要先登录账号。', '暂不');
    // Users who have already joined must not pay twice. If the server doesn't say whether the user has joined,
    // continue.
    if (isParticipating((await getParticipation()).participation)) return;
    if (origin.isPageVisible()) receiver.joinWithReceiver();
  };

  /** Runs the action. If the user has been signed out in the meantime, opens the login instead. */
  const runIfSignedIn = (work: (origin: DialogOrigin) => Promise<void>) =>
    isLoggedIn
      ? void run((origin) => work({ ...origin, actionName: `「${order.title}」` }))
      : navigation.navigate('Login');

  const handleCancelOrExit = () =>
    runIfSignedIn(async (origin) => {
      setCancelling(true);
      // `done` is the message for the user and also the sign of success. With a message, the page
      // goes back once the user confirms it. Without one, the page stays and reloads the order, so
      // that it shows the current state on the server.
      const done = await confirmAndCancelGroupBuy(origin, order);
      setCancelling(false);
      if (done) showAlert(origin, '提示', done, [{ text: '好的', onPress: navigation.goBack }]);
      else void reload();
    });

  // The layout gets no share action for such an order. The footer still gets `handleShare`, which
  // handles both states itself.
  const isOver = order.status === 'success' || isGroupBuyClosed(order);
  // Paying and cancelling use `runIfSignedIn`, which opens the login directly. Joining and the
  // order information use `run` alone, because they ask the user about signing in themselves. The
  // cancel callback is passed only for the starter, and only while the order permits it: without
  // the callback, the content shows no link.
  return (
    <>
      <CampaignLayout
        title="拼单详情"
        images={order.images ?? [order.image]}
        status={getGroupBuyStatusLabel(order)}
        isSharing={isPreparing}
        onShare={isOver ? undefined : handleShare}
        reload={reload}
        footer={
          <GroupBuyFooter
            groupBuy={groupBuy}
            order={order}
            busy={busy}
            isPaying={isCreating || groupBuy.isPaymentPending}
            isSharing={isPreparing}
            onPay={() => runIfSignedIn(handlePayGroupBuy)}
            onShare={handleShare}
            onJoin={() => void run(handleJoinGroupBuy)}
            onShowInfo={() => void run(openOrderInfo)}
          />
        }
      >
        <GroupBuyContent
          groupBuy={groupBuy}
          order={order}
          cancelling={cancelling}
          onChooseReceiver={receiver.changeReceiver}
          onCancel={!isParticipant && groupBuyPromoterCanCancelOrExit(order) ? handleCancelOrExit : undefined}
        />
      </CampaignLayout>
      {sheet}
      {order.status === 'success' && (
        <GroupBuyOrderInfoSheet
          visible={isInfoOpen}
          onClose={() => setIsInfoOpen(false)}
          groupBuy={groupBuy}
          order={order}
        />
      )}
    </>
  );
}

/**
 * The offer is built once and used in two texts, so that they can't differ. A price formatted as
 * 9.9 and a group of 3 give "拼团价 ¥9.9，3人成团".
 */
function createInvitation({ id, shareUuid, title, currentPrice, groupCount }: GroupBuyOrder) {
  const offer = `拼团价 ¥${formatCampaignPrice(currentPrice)}，${groupCount}人成团`;
  // `shareUuid` must be part of the link's parameters, because `handleJoinGroupBuy` refuses to
  // join without it. If the title is empty, the card uses a general title.
  return {
    miniPagePath: 'packageActivity/pages/dr-group-buy-detail/index',
    queryParams: { id: String(id), shareUuid },
    headline: `【拼单邀请】${title}`,
    detailLines: [offer, '好友通过小程序分享卡片进入即可参团（需登录），无需输入参与码。'],
    wechatCardTitle: title || '拼单邀请',
    wechatCardDesc: `${offer} · 打开分享链接即可参团`,
    actionTitle: '拼单邀请',
  };
}
