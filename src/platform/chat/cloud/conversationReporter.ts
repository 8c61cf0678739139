import type { Conversation } from '@tencentcloud/chat';

import { excludeSystemConversations, type ConversationOperations } from './conversations';
import type { MessageCache } from './MessageCache';
import { isDisplayable, isGroup, toAppConversationID, toSdkMessage, type Message } from './messages';
import type { EmitChatEvent, Session } from './Session';

/** Reports new messages and changed conversations to the app. */
export function createConversationReporter(
  session: Session,
  messageCache: MessageCache,
  { toSdkConversation }: ConversationOperations,
  emit: EmitChatEvent,
) {
  let list: Conversation[] = [];
  /** The last reported state of each conversation. Undefined until the first complete list has arrived. */
  let reportedStates: Map<string, string> | undefined;

  function reportMessage(message: Message): void {
    messageCache.add([message]);
    if (!isDisplayable(message)) return;
    if (message.flow !== 'out' || isGroup(message.conversationID)) {
      return emit('onRecvNewMessage', toSdkMessage(message));
    }
    // The user has sent this message from another device. Report it as the last message of a changed conversation,
    // where the app expects it.
    const conversation = list.find(({ conversationID }) => conversationID === message.conversationID);
    if (conversation)
      emit('onConversationChanged', [{ ...toSdkConversation(conversation), lastMessage: toSdkMessage(message) }]);
  }

  /**
   * Whether the last message is the user's own and its id is unknown. An open conversation would show such a message
   * twice.
   */
  const endsWithUnknownOwnMessage = (conversation: Conversation) =>
    conversation.lastMessage.fromAccount === session.userID && !messageCache.findLastMessage(conversation);

  function reportChanges(): void {
    const statesBefore = reportedStates;
    const states = new Map(
      list.map((each) => [each.conversationID, serializeState(each, messageCache.findLastMessage(each))]),
    );
    reportedStates = states;
    if (!statesBefore) return;
    const removedIDs = [...statesBefore.keys()].filter((id) => !states.has(id));
    const changed = list.filter(({ conversationID: id }) => statesBefore.get(id) !== states.get(id));
    const reportable = changed.filter((conversation) => !endsWithUnknownOwnMessage(conversation));
    if (reportable.length > 0) emit('onConversationChanged', reportable.map(toSdkConversation));
    // This event makes the app load the conversation list again.
    if (removedIDs.length > 0 || reportable.length < changed.length)
      emit('onConversationDeleted', removedIDs.map(toAppConversationID));
  }

  session.on('CONVERSATION_LIST_UPDATED', async ({ data, isSyncCompleted }) => {
    // Wait for the next microtask: the SDK reports new messages right after the list that they have changed.
    await Promise.resolve();
    if (!isSyncCompleted) return;
    list = excludeSystemConversations(data as Conversation[]);
    reportChanges();
  });
  session.on('MESSAGE_RECEIVED', ({ data }) => {
    for (const message of data as Message[]) reportMessage(message);
  });
  session.on('MESSAGE_REVOKED', ({ data }) =>
    emit(
      'onRecvMessageRevoked',
      (data as Message[]).flatMap((message) => messageCache.findMessageID(message) ?? []),
    ),
  );

  return {
    /**
     * Call after messages were added to the cache or removed from it, because the SDK's own event came too early:
     * - a loaded history page may contain the last message of a conversation that couldn't be reported before, because
     *   the id of that message was unknown
     * - when the user cleared a conversation, the cache still contained its last message
     */
    reportChangesIfReady: () => reportedStates && reportChanges(),
    reset(): void {
      list = [];
      reportedStates = undefined;
    },
  };
}

function serializeState(
  { unreadCount, isPinned, remark, userProfile, groupProfile, lastMessage }: Conversation,
  last: Message | undefined,
): string {
  const { lastTime, lastSequence, isRevoked } = lastMessage;
  const { name, nick, avatar } = { ...userProfile, ...groupProfile };
  return JSON.stringify([
    last?.ID,
    lastTime,
    lastSequence,
    isRevoked,
    unreadCount,
    isPinned,
    remark,
    name,
    nick,
    avatar,
  ]);
}
