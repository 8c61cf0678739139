import type { ChatManager } from '../../platform/chatSdk.types';
import type { ChatState } from './ChatState';
import { conversationUpdates } from './startListeners';

export interface Conversation {
  /** "c2c_" and the user's id, or "group_" and the group's. */
  conversationID: string;
  type: 'C2C' | 'GROUP';
  userID?: string;
  groupID?: string;
  showName: string;
  faceUrl?: string;
  unreadCount: number;
  /** Seconds. */
  lastMessageTime: number;
  isPinned: boolean;
}

export function conversations(sdk: ChatManager, state: ChatState) {
  return {
    addConversationUpdateListener: conversationUpdates.add,
    removeConversationUpdateListener: conversationUpdates.remove,

    async getConversationList(): Promise<Conversation[]> {
      if (!state.isLoggedIn) return [];
      const { data } = await sdk.getConversationManager().getConversationList(100, '0');
      return (data?.conversationList ?? []).map((each) => ({
        conversationID: each.conversationID ?? '',
        type: each.type === 2 ? 'GROUP' : 'C2C',
        userID: each.userID,
        groupID: each.groupID,
        showName: each.showName ?? '未知',
        faceUrl: each.faceUrl,
        unreadCount: each.unreadCount ?? 0,
        lastMessageTime: each.lastMessageTime ?? 0,
        isPinned: each.isPinned ?? false,
      }));
    },
  };
}
