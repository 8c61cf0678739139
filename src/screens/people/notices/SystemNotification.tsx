/*
 * Turns the messages of one service account into cards that open the screen they concern. The
 * route's `userID` picks the account, the message list and the rules for finding a target.
 * `renderNotice` parses each message once and hands the result to both the card and
 * `MarkPaymentAsSeen`; a press then adapts the target to the user's role before navigating.
 */
import { useEffect } from 'react';

import { readText } from '../../../api/core/fields';
import { IconButton } from '../../../components/controls/IconButton';
import { getNoticeAccount } from '../../../domains/chat/noticeAccounts';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import type { IMessage } from '../../../services/chat/IMessage';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { adaptTargetToRole } from '../../../services/notices/adaptTargetToRole';
import { parseMessageToNotification, type Notification } from '../../../services/notices/parseMessageToNotification';
import { resolveNotificationTarget } from '../../../services/notices/resolveNotificationTarget';
import { markOrderResultsRead } from '../../../services/payment/counterPayments';
import { NoticeCard } from './NoticeCard';
import { NoticesPage } from './NoticesPage';

/**
 * Shows notifications about services, orders or the user's business. A press on one opens the screen that it is about.
 */
export function SystemNotification() {
  const { userID = 'vaxo_services', title } = useParams('SystemNotification');
  const navigation = useAppNavigation();
  const account = getNoticeAccount(userID);
  const { run } = useOneAtATime();

  const renderNotice = (message: IMessage) => {
    const notice = parseMessageToNotification(message);
    const target = resolveNotificationTarget(userID, notice);
    // One `run` is shared by all cards of the page, so presses on different cards go through the
    // same guard.
    const open = async () => {
      if (!target) return presentAlert('提示', '当前通知暂不支持直达，请稍后再试');
      const { route, params } = await adaptTargetToRole(target);
      // The target is adapted asynchronously, and the user may have left by then. Without this
      // check, a late result would open a screen over whatever they went to meanwhile.
      if (navigation.isFocused()) navigation.navigate(route, params);
    };
    return (
      <>
        <NoticeCard
          account={account}
          notice={notice}
          actionLabel={notice.actionText}
          hasTarget={Boolean(target)}
          onPress={() => void run(open)}
        />
        <MarkPaymentAsSeen notice={notice} />
      </>
    );
  };
  return (
    <NoticesPage
      account={userID}
      title={title || account.name}
      empty={{ title: '暂无通知', hint: '当有新的通知时，会在这里显示' }}
      renderNotice={renderNotice}
      settings={
        <IconButton
          name="xgengduo"
          label="通知设置"
          onPress={() => navigation.navigate('SystemNotificationSettings', { userID })}
        />
      }
    />
  );
}

/** Marks a payment's result as read, so that the app doesn't report it again. Renders nothing. */
function MarkPaymentAsSeen({ notice: { notificationBizType, customPayload } }: { notice: Notification }) {
  // Notices of any other type give an empty order number, for which the effect does nothing.
  const orderNo = notificationBizType === 'offline_coupon_consumer_paid' ? readText(customPayload.order_no) : '';
  // Redrawing the card with the same order number doesn't mark the order again. This is a
  // component of its own because hooks can't be called in `renderNotice`, which the list calls per
  // item.
  useEffect(() => {
    if (orderNo) void markOrderResultsRead([orderNo]);
  }, [orderNo]);
  return null;
}
