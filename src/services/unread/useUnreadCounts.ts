import { useEffect, useState } from 'react';

import { log } from '../../platform/log';
import type { Conversation } from '../chat/conversations';
import { isCustomerServiceAccount } from '../chat/staff';
import {
  addConversationUpdateListener,
  getConversationList,
  getLoginStatus,
  removeConversationUpdateListener,
} from '../chat/startUp';
import { publishCsUnreadCount } from './csUnreadCount';

const REFRESH_MS = 5000;

const NO_UNREAD = {
  /** Unread messages from users, shops and official accounts, without muted conversations. */
  messages: 0,
  /** Unread messages from customer service, even if muted. The message list doesn't show this conversation. */
  service: 0,
};

/** Counts the unread chat messages again every few seconds, and after each change in the chat. */
export function useUnreadCounts(): typeof NO_UNREAD {
  const [counts, setCounts] = useState(NO_UNREAD);

  useEffect(() => {
    let latest = 0;
    const refresh = async () => {
      const run = (latest += 1);
      const next = await loadUnreadCounts();
      if (run !== latest) return;
      setCounts((old) => (isEqual(old, next) ? old : next));
      publishCsUnreadCount(next.service);
    };
    const onUpdate = () => void refresh();

    onUpdate();
    addConversationUpdateListener(onUpdate);
    const timer = setInterval(onUpdate, REFRESH_MS);
    return () => {
      latest = -1;
      removeConversationUpdateListener(onUpdate);
      clearInterval(timer);
    };
  }, []);

  return counts;
}

const isEqual = (one: typeof NO_UNREAD, other: typeof NO_UNREAD) =>
  one.messages === other.messages && one.service === other.service;

/** Returns 0 if counting fails, because no badge is better than a wrong one. */
export async function loadUnreadCounts(): Promise<typeof NO_UNREAD> {
  if (!getLoginStatus()) return NO_UNREAD;
  try {
    const conversations = await getConversationList();
    const { loadMutedConversations } = await import('../chat/muteCache');
    const muted = await loadMutedConversations(conversations.map(getConversationKey));
    return {
      messages: sumUnread(
        conversations.filter((each) => !isCustomerServiceAccount(each.userID) && !muted.has(getConversationKey(each))),
      ),
      service: sumUnread(conversations.filter(({ userID }) => isCustomerServiceAccount(userID))),
    };
  } catch (error) {
    log.warn('[TabNavigator] 获取总未读数失败:', error);
    return NO_UNREAD;
  }
}

const getConversationKey = ({ conversationID, userID, groupID }: Conversation) =>
  conversationID || (userID ? `c2c_${userID}` : groupID || 'unknown');

const sumUnread = (conversations: Conversation[]) =>
  conversations.reduce((total, { unreadCount }) => total + (unreadCount || 0), 0);
