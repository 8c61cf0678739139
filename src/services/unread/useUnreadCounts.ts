import { useEffect, useState } from 'react';

import { log } from '../../platform/log';
import type { Conversation } from '../chat/conversations';
import { isStaff } from '../chat/staff';
import {
  addConversationUpdateListener,
  getConversationList,
  getLoginStatus,
  removeConversationUpdateListener,
} from '../chat/startUp';
import { publishCsUnreadCount } from './csUnreadCount';

const REFRESH_MS = 5000;

const NONE = {
  /** From people, shops and the platform. */
  messages: 0,
  /** From customer service, muted or not. Its talk stands in no list of messages. */
  service: 0,
};

/** What waits unread in chat. */
export function useUnreadCounts(): typeof NONE {
  const [counts, setCounts] = useState(NONE);

  useEffect(() => {
    let latest = 0;
    const refresh = async () => {
      const run = (latest += 1);
      const next = await countUnread();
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

const isEqual = (one: typeof NONE, other: typeof NONE) =>
  one.messages === other.messages && one.service === other.service;

/** A failure counts as nothing: better no badge than a wrong one. */
export async function countUnread(): Promise<typeof NONE> {
  if (!getLoginStatus()) return NONE;
  try {
    const conversations = await getConversationList();
    const { mutedConversations } = await import('../chat/muteCache');
    const muted = await mutedConversations(conversations.map(idOf));
    return {
      messages: sum(conversations.filter((each) => !isStaff(each.userID) && !muted.has(idOf(each)))),
      service: sum(conversations.filter(({ userID }) => isStaff(userID))),
    };
  } catch (error) {
    log.warn('[TabNavigator] 获取总未读数失败:', error);
    return NONE;
  }
}

const idOf = ({ conversationID, userID, groupID }: Conversation) =>
  conversationID || (userID ? `c2c_${userID}` : groupID || 'unknown');

const sum = (conversations: Conversation[]) =>
  conversations.reduce((total, { unreadCount }) => total + (unreadCount || 0), 0);
