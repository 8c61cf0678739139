/*
 * Turns a tap on a conversation row into navigation. The login check comes first, then the
 * accounts with a fixed ID, then order chats, and only then ordinary users and groups. The order
 * matters because the special accounts also have a `userID` and would otherwise open as a normal
 * chat.
 */
import { useContext } from 'react';

import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { checkAndLoginIM, getLoginStatus } from '../../../services/chat/startUp';
import { AppSideContext, CONSUMER_SIDE } from '../../../services/navigation/appSide';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { ConversationItem } from './useConversationRows';

/**
 * The rest of the ID is the order's ID: "order-123" opens order "123".
 */
const ORDER_PREFIX = 'order-';

/** Returns a function that opens a conversation: a chat, a group, or a list of notifications. */
export function useOpenConversation() {
  const navigation = useAppNavigation();
  const isConsumer = useContext(AppSideContext) === CONSUMER_SIDE;

  return async ({ userID, groupID, username, faceUrl, memberCount }: ConversationItem): Promise<void> => {
    // Without a login, a tap only tries to connect. It returns even on success, so the
    // conversation opens with the next tap.
    if (!getLoginStatus()) {
      const origin = { ...createDialogOrigin(), actionName: username };
      if (!(await checkAndLoginIM())) showAlert(origin, '提示', 'IM服务未就绪，请稍后重试');
      return;
    }
    if (userID === 'vaxo_dr') return navigation.navigate('DarenNotification');
    if (userID === 'vaxo_services' || userID === 'vaxo_orders' || userID === 'vaxo_buz')
      return navigation.navigate('SystemNotification', { userID, title: username });
    if (userID?.startsWith(ORDER_PREFIX)) {
      // Only merchants have orders of this kind, so do nothing on the consumer side.
      if (!isConsumer) navigation.navigate('OrderDetail', { id: userID.slice(ORDER_PREFIX.length) });
      return;
    }
    // A row with both IDs opens as a single chat, since the group is checked last.
    if (userID) return navigation.navigate('SingleChat', { userId: userID, nickname: username, faceUrl });
    if (groupID) navigation.navigate('GroupChat', { groupId: groupID, groupName: username, memberCount });
  };
}
