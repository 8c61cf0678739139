import { useEffect, useState } from 'react';

import { log } from '../../platform/log';
import type { Conversation } from '../chat/conversations';
import {
  addConversationUpdateListener,
  getConversationList,
  getLoginStatus,
  removeConversationUpdateListener,
} from '../chat/startUp';
import { publishCsUnreadCount } from './csUnreadCount';

const REFRESH_MS = 5000;

const NONE = { messages: 0, service: 0 };

/** What waits unread in chat: from people, shops and the platform, and from customer service. */
export function useUnreadCounts(): typeof NONE {
  const [counts, setCounts] = useState(NONE);

  useEffect(() => {
    let latest = 0;
    const refresh = async () => {
      const run = (latest += 1);
      const next = await countUnread();
      if (run !== latest) return;
      setCounts((old) => (old.messages === next.messages && old.service === next.service ? old : next));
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

/** A failure counts as nothing: better no badge than a wrong one. */
export async function countUnread(): Promise<typeof NONE> {
  if (!getLoginStatus()) return NONE;
  try {
    const conversations = await getConversationList();
    const staff = conversations.filter(isStaff);
    const others = conversations.filter((conversation) => !isStaff(conversation));
    const { mutedConversations } = await import('../chat/muteCache');
    const muted = await mutedConversations(others.map(idOf));
    return { messages: sum(others.filter((each) => !muted.has(idOf(each)))), service: sum(staff) };
  } catch (error) {
    log.warn('[TabNavigator] 获取总未读数失败:', error);
    return NONE;
  }
}

/** Customer service is counted on its own, muted or not. */
const isStaff = ({ userID }: Conversation) => userID?.startsWith('service') ?? false;

const idOf = ({ conversationID, userID, groupID }: Conversation) =>
  conversationID || (userID ? `c2c_${userID}` : groupID || 'unknown');

const sum = (conversations: Conversation[]) =>
  conversations.reduce((total, { unreadCount }) => total + (unreadCount || 0), 0);
