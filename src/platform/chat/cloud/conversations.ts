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
import {
  asLastMessage,
  asOwnID,
  asSdkMessage,
  fromOwnID,
  inGroup,
  isGroup,
  isSaid,
  partnerIn,
  withUser,
} from './messages';
import type { ReadMessages } from './ReadMessages';
import type { Session } from './Session';

const NO_NETWORK: SdkResult = { code: CODE.NO_NETWORK, desc: 'network unavailable' };
const DONE: SdkResult = { code: CODE.OK, desc: '' };

/** Without the SDK's own, in which it tells of groups. */
export const amongPeople = (list: Conversation[]) =>
  list.filter(({ conversationID }) => /^(C2C|GROUP)/.test(conversationID));

/** The user's conversations, which the SDK keeps. */
export function conversations(session: Session, messages: ReadMessages) {
  function lastMessageOf(conversation: Conversation): SdkMessage | null {
    const last = messages.lastOf(conversation);
    if (!last) return asLastMessage(conversation, session.userID);
    return isSaid(last) ? asSdkMessage(last) : null;
  }

  function recordOf(conversation: Conversation): SdkConversation {
    const { conversationID, unreadCount, isPinned, remark, userProfile, groupProfile, lastMessage } = conversation;
    const inAGroup = isGroup(conversationID);
    return {
      conversationID: asOwnID(conversationID),
      type: inAGroup ? CONVERSATION_TYPE.GROUP : CONVERSATION_TYPE.C2C,
      ...partnerIn(conversationID),
      showName: inAGroup ? groupProfile?.name : remark || userProfile?.nick,
      faceUrl: (inAGroup ? groupProfile : userProfile)?.avatar,
      unreadCount,
      isPinned,
      lastMessage: lastMessageOf(conversation),
      lastMessageTime: messages.lastOf(conversation)?.time ?? lastMessage.lastTime,
    };
  }

  const read = () =>
    session.whole<{ conversationList: Conversation[]; isSyncCompleted: boolean }>('CONVERSATION_LIST_UPDATED', (chat) =>
      chat.getConversationList(),
    );

  /**
   * Holds for what has come by now, so it doesn't wait for the line. Of a conversation that the SDK doesn't know there is
   * nothing to be read or deleted.
   */
  async function change(conversationID: string, call: (chat: ChatSDK) => Promise<object>): Promise<SdkResult> {
    if (!session.isConnected) return NO_NETWORK;
    const { data, ...result } = await read();
    if (!data) return result;
    const isKnown = data.conversationList.some((each) => each.conversationID === conversationID);
    return isKnown ? session.ask(call) : DONE;
  }

  async function remove(conversationID: string, call: (chat: ChatSDK) => Promise<object>): Promise<SdkResult> {
    // The SDK doesn't know a conversation whose first message is on its way.
    if (!(await session.isHeard())) return NO_NETWORK;
    const result = await change(conversationID, call);
    if (result.code === CODE.OK) messages.forget(conversationID);
    return result;
  }

  const markAsRead = (conversationID: string) =>
    change(conversationID, (chat) => chat.setMessageRead({ conversationID }));

  return {
    recordOf,
    operations: {
      async getConversationList(count, nextSeq) {
        const { data, ...result } = await read();
        if (!data) return result;
        const all = amongPeople(data.conversationList)
          .map(recordOf)
          .toSorted((a, b) => Number(b.isPinned) - Number(a.isPinned) || b.lastMessageTime! - a.lastMessageTime!);
        const end = Number(nextSeq) + count;
        const page = { isFinished: end >= all.length, nextSeq: String(end) };
        return { ...result, data: { conversationList: all.slice(Number(nextSeq), end), ...page } };
      },
      deleteConversation(ownID) {
        const conversationID = fromOwnID(ownID);
        return remove(conversationID, (chat) => chat.deleteConversation(conversationID));
      },
      clearC2CHistoryMessage(userID) {
        const conversationID = withUser(userID);
        return remove(conversationID, (chat) => chat.clearHistoryMessage(conversationID));
      },
      pinConversation: (ownID, isPinned) =>
        session.ask((chat) => chat.pinConversation({ conversationID: fromOwnID(ownID), isPinned })),
      markC2CMessageAsRead: (userID) => markAsRead(withUser(userID)),
      markGroupMessageAsRead: (groupID) => markAsRead(inGroup(groupID)),
    } satisfies Partial<ConversationManager & MessageManager>,
  };
}

export type Conversations = ReturnType<typeof conversations>;
