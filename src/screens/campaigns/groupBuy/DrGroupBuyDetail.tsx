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
  groupBuyPromoterCanCancelOrExit,
  isGroupBuyClosed,
  isGroupBuyPayable,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { groupBuyStatusWord, priceText } from '../../../services/campaigns/groupBuyWords';
import { SERVER_STATE_TIMEOUT_MS } from '../../../services/exactlyOnce/actionStatus';
import { callWithTimeout } from '../../../services/exactlyOnce/withTimeout';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';
import { CampaignPage, PaleCampaign } from '../CampaignPage';
import { cancelOrExitGroupBuy } from '../cancelOrder';
import { useTalentShare } from '../sharing/useTalentShare';
import { GroupBuyContent } from './GroupBuyContent';
import { GroupBuyFooter } from './GroupBuyFooter';
import { GroupBuyOrderInfoSheet } from './GroupBuyOrderInfoSheet';
import { takesPart } from './ownPart';
import { useGroupBuy, type GroupBuy } from './useGroupBuy';
import { useGroupBuyReceiver } from './useGroupBuyReceiver';
import { usePayGroupBuy } from './usePayGroupBuy';

/** One group that buys together, for whoever started it and for those who joined. */
export function DrGroupBuyDetail() {
  const groupBuy = useGroupBuy();
  const { order, group, missing } = groupBuy;
  if (order) return <GroupBuyPage groupBuy={groupBuy} order={order} />;
  return (
    <Screen scroll={false} header={<ScreenHeader title="拼单详情" />}>
      {group.isSignedOut ? (
        <SignedOutState />
      ) : missing ? (
        <ErrorState title={missing} />
      ) : group.failure ? (
        <ErrorState message={group.failure} onRetry={() => void group.reload()} />
      ) : (
        <PaleCampaign />
      )}
    </Screen>
  );
}

function GroupBuyPage({ groupBuy, order }: { groupBuy: GroupBuy; order: GroupBuyOrder }) {
  const { asParticipant, reload } = groupBuy;
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  /** Paying, cancelling and joining wait for each other. */
  const { busy, run } = useOneAtATime();
  const [cancelling, setCancelling] = useState(false);
  const [infoOpen, setInfoOpen] = useState(false);
  const receiver = useGroupBuyReceiver(order, groupBuy.group.setData);
  const { creating, handlePayGroupBuy } = usePayGroupBuy(groupBuy);
  const { preparing, presentDrTalentShareChooser, sheet } = useTalentShare();

  const askToSignIn = async (text: string, no: string) => {
    if (await showConfirm(createDialogOrigin(), '需要登录', text, { yes: '去登录', no })) navigation.navigate('Login');
  };

  /** Where nobody knows whether the user takes part, a press asks once more. */
  const findOwn = async () => {
    const { own, isOwnUnknown, readPeople } = groupBuy;
    if (!isOwnUnknown) return { success: true, own };
    const { data, ...answer } = await callWithTimeout(SERVER_STATE_TIMEOUT_MS, readPeople());
    return { ...answer, own: data?.own };
  };

  const showInfo = async (origin: DialogOrigin) => {
    if (!isLoggedIn) return askToSignIn('请先登录。', '取消');
    if (asParticipant) {
      const { own, success, message, requiresLogin } = await findOwn();
      if (requiresLogin) return;
      if (!own) return showAlert(origin, '提示', success ? '未找到参团记录。' : message || REQUEST_FAILED_MESSAGE);
    }
    if (origin.isPageVisible()) setInfoOpen(true);
  };

  const handleShare = () => {
    if (isGroupBuyClosed(order)) return;
    if (order.status === 'success') return void run(showInfo);
    if (!asParticipant && isGroupBuyPayable(order))
      return presentAlert('提示', '请先完成支付，支付成功后拼团正式发起，再分享邀请好友参团。');
    void presentDrTalentShareChooser(invitationTo(order));
  };

  const handleJoinGroupBuy = async (origin: DialogOrigin) => {
    const { id, shareUuid } = order;
    if (!id || !shareUuid) return presentAlert('提示', '缺少拼团信息，请稍后重试');
    if (!isLoggedIn) return askToSignIn('参团需要先登录账号。', '暂不');
    // Nobody is led to pay for a second part; whoever stays in doubt may join.
    if (takesPart((await findOwn()).own)) return;
    if (origin.isPageVisible()) receiver.join();
  };

  /** Whoever has been signed out meanwhile does so first. */
  const runSignedIn = (work: (origin: DialogOrigin) => Promise<void>) =>
    isLoggedIn
      ? void run((origin) => work({ ...origin, actionName: `「${order.title}」` }))
      : navigation.navigate('Login');

  const handleCancelOrExit = () =>
    runSignedIn(async (origin) => {
      setCancelling(true);
      const done = await cancelOrExitGroupBuy(origin, order);
      setCancelling(false);
      if (done) showAlert(origin, '提示', done, [{ text: '好的', onPress: navigation.goBack }]);
      else void reload();
    });

  const isOver = order.status === 'success' || isGroupBuyClosed(order);
  return (
    <>
      <CampaignPage
        title="拼单详情"
        images={order.images ?? [order.image]}
        status={groupBuyStatusWord(order)}
        sharing={preparing}
        onShare={isOver ? undefined : handleShare}
        reload={reload}
        footer={
          <GroupBuyFooter
            groupBuy={groupBuy}
            order={order}
            busy={busy}
            paying={creating || groupBuy.isAwaited}
            sharing={preparing}
            onPay={() => runSignedIn(handlePayGroupBuy)}
            onShare={handleShare}
            onJoin={() => void run(handleJoinGroupBuy)}
            onShowInfo={() => void run(showInfo)}
          />
        }
      >
        <GroupBuyContent
          groupBuy={groupBuy}
          order={order}
          cancelling={cancelling}
          onChooseReceiver={receiver.change}
          onCancel={!asParticipant && groupBuyPromoterCanCancelOrExit(order) ? handleCancelOrExit : undefined}
        />
      </CampaignPage>
      {sheet}
      {order.status === 'success' && (
        <GroupBuyOrderInfoSheet
          visible={infoOpen}
          onClose={() => setInfoOpen(false)}
          groupBuy={groupBuy}
          order={order}
        />
      )}
    </>
  );
}

function invitationTo({ id, shareUuid, title, currentPrice, groupCount }: GroupBuyOrder) {
  const offer = `拼团价 ¥${priceText(currentPrice)}，${groupCount}人成团`;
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
