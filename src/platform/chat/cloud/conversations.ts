import type { ChatSDK, Conversation } from '@tencentcloud/chat';

import {
  CODE,
  CONVERSATION_TYPE,
  type ConversationManager,
  type MessageManager,
  type SdkConversation,
  type SdkMessage,
  type SdkResult,
} from '../chatSdk.types';
import type { MessageCache } from './MessageCache';
import {
  createPreviewMessage,
  getGroupConversationID,
  getUserConversationID,
  isDisplayable,
  isGroup,
  parseConversationID,
  toAppConversationID,
  toCloudConversationID,
  toSdkMessage,
} from './messages';
import type { Session } from './Session';

const NO_NETWORK: SdkResult = { code: CODE.NO_NETWORK, desc: 'network unavailable' };
const SUCCESS: SdkResult = { code: CODE.OK, desc: '' };

/** Removes the SDK's own conversation, which contains system notices about groups. */
export const excludeSystemConversations = (list: Conversation[]) =>
  list.filter(({ conversationID }) => /^(C2C|GROUP)/.test(conversationID));

/** Creates the SDK operations that list, delete, clear and pin conversations, and mark them as read. */
export function createConversationOperations(
  session: Session,
  messageCache: MessageCache,
  onMessagesRemoved: () => void,
) {
  function getLastMessage(conversation: Conversation): SdkMessage | null {
    const last = messageCache.findLastMessage(conversation);
    if (!last) return createPreviewMessage(conversation, session.userID);
    return isDisplayable(last) ? toSdkMessage(last) : null;
  }

  function toSdkConversation(conversation: Conversation): SdkConversation {
    const { conversationID, unreadCount, isPinned, remark, userProfile, groupProfile, lastMessage } = conversation;
    const isInGroup = isGroup(conversationID);
    return {
      conversationID: toAppConversationID(conversationID),
      type: isInGroup ? CONVERSATION_TYPE.GROUP : CONVERSATION_TYPE.C2C,
      ...parseConversationID(conversationID),
      showName: isInGroup ? groupProfile?.name : remark || userProfile?.nick,
      faceUrl: (isInGroup ? groupProfile : userProfile)?.avatar,
      unreadCount,
      isPinned,
      lastMessage: getLastMessage(conversation),
      lastMessageTime: messageCache.findLastMessage(conversation)?.time ?? lastMessage.lastTime,
    };
  }

  const loadConversations = () =>
    session.loadCompleteList<{ conversationList: Conversation[]; isSyncCompleted: boolean }>(
      'CONVERSATION_LIST_UPDATED',
      (chat) => chat.getConversationList(),
    );

  /**
   * Marks a conversation as read, clears it or deletes it. Fails without a connection: if the call were sent after a
   * reconnect, it would also affect messages that arrive until then.
   *
   * If the SDK doesn't know the conversation, there is nothing to change, and the result is a success.
   */
  async function changeIfKnown(conversationID: string, call: (chat: ChatSDK) => Promise<object>): Promise<SdkResult> {
    if (!session.isConnected) return NO_NETWORK;
    const { data, ...result } = await loadConversations();
    if (!data) return result;
    const isKnown = data.conversationList.some((each) => each.conversationID === conversationID);
    return isKnown ? session.call(call) : SUCCESS;
  }

  async function clearMessages(conversationID: string, call: (chat: ChatSDK) => Promise<object>): Promise<SdkResult> {
    // Wait for a response from the server first: the SDK doesn't know a new conversation while its first message is on
    // the way.
    if (!(await session.isServerReachable())) return NO_NETWORK;
    const result = await changeIfKnown(conversationID, call);
    if (result.code === CODE.OK) {
      messageCache.removeConversation(conversationID);
      onMessagesRemoved();
    }
    return result;
  }

  const markAsRead = (conversationID: string) =>
    changeIfKnown(conversationID, (chat) => chat.setMessageRead({ conversationID }));

  return {
    toSdkConversation,
    operations: {
      async getConversationList(count, nextSeq) {
        const { data, ...result } = await loadConversations();
        if (!data) return result;
        const all = excludeSystemConversations(data.conversationList)
          .map(toSdkConversation)
          .toSorted((a, b) => Number(b.isPinned) - Number(a.isPinned) || b.lastMessageTime! - a.lastMessageTime!);
        const end = Number(nextSeq) + count;
        const page = { isFinished: end >= all.length, nextSeq: String(end) };
        return { ...result, data: { conversationList: all.slice(Number(nextSeq), end), ...page } };
      },
      deleteConversation(appConversationID) {
        const conversationID = toCloudConversationID(appConversationID);
        return clearMessages(conversationID, (chat) => chat.deleteConversation(conversationID));
      },
      clearC2CHistoryMessage(userID) {
        const conversationID = getUserConversationID(userID);
        return clearMessages(conversationID, (chat) => chat.clearHistoryMessage(conversationID));
      },
      pinConversation: (appConversationID, isPinned) =>
        session.call((chat) =>
          chat.pinConversation({ conversationID: toCloudConversationID(appConversationID), isPinned }),
        ),
      markC2CMessageAsRead: (userID) => markAsRead(getUserConversationID(userID)),
      markGroupMessageAsRead: (groupID) => markAsRead(getGroupConversationID(groupID)),
    } satisfies Partial<ConversationManager & MessageManager>,
  };
}

export type ConversationOperations = ReturnType<typeof createConversationOperations>;
