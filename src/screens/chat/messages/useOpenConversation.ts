import { useContext } from 'react';

import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { checkAndLoginIM, getLoginStatus } from '../../../services/chat/startUp';
import { AppSideContext, CONSUMER_SIDE } from '../../../services/navigation/appSide';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { Row } from './useConversationRows';

const ORDER = 'order-';

/** Where a conversation leads: to a chat, a group, or the feed of one of the platform's accounts. */
export function useOpenConversation() {
  const navigation = useAppNavigation();
  const isConsumer = useContext(AppSideContext) === CONSUMER_SIDE;

  return async ({ userID, groupID, username, faceUrl, memberCount }: Row): Promise<void> => {
    if (!getLoginStatus()) {
      const origin = { ...createDialogOrigin(), actionName: username };
      if (!(await checkAndLoginIM())) showAlert(origin, '提示', 'IM服务未就绪，请稍后重试');
      return;
    }
    if (userID === 'vaxo_dr') return navigation.navigate('DarenNotification');
    if (userID === 'vaxo_services' || userID === 'vaxo_orders' || userID === 'vaxo_buz')
      return navigation.navigate('SystemNotification', { userID, title: username });
    if (userID?.startsWith(ORDER)) {
      // Only merchants have such orders.
      if (!isConsumer) navigation.navigate('OrderDetail', { id: userID.slice(ORDER.length) });
      return;
    }
    if (userID) return navigation.navigate('SingleChat', { userId: userID, nickname: username, faceUrl });
    if (groupID) navigation.navigate('GroupChat', { groupId: groupID, groupName: username, memberCount });
  };
}
