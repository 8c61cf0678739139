/*
 * Keeps one converted last message per conversation, so that repeated updates of an unchanged
 * conversation cost no new conversion. `convert` does the work and `convertWithin` applies it to a
 * whole conversation record. The state supplies the current user and the revoked IDs, which both
 * influence whether an entry is still valid.
 */
import { CONVERSATION_TYPE, type SdkConversation, type SdkMessage } from '../../platform/chat/chatSdk.types';
import type { ChatState } from './ChatState';
import { conversationIdOf } from './conversationId';
import type { IGroupMessage, IMessage } from './IMessage';
import { idOf, isSendFailed, type MessageModel } from './messageModel';

type LastMessage = IMessage | IGroupMessage;

/** What a conversation update brings: the SDK's own record with the app's form of its last message. */
export type UpdatedConversation = Omit<SdkConversation, 'lastMessage'> & { lastMessage?: LastMessage | SdkMessage };

/** The last message of each conversation, converted again only when it is another one or has changed. */
export function lastMessages(state: ChatState, model: MessageModel) {
  // `from` is the serialised input of the conversion. A different last message replaces the entry,
  // so the map grows with the number of conversations, not messages.
  const converted = new Map<string, { from: string; message: LastMessage }>();
  // Weak, so the marks don't keep replaced messages in memory.
  const ownFailures = new WeakSet<LastMessage>();

  function convert(conversationID: string, message: SdkMessage, isGroup: boolean): LastMessage | undefined {
    const from = JSON.stringify([message, state.currentUserID, state.revokedMessageIds.has(idOf(message))]);
    const known = converted.get(conversationID);
    // Even on a hit the label may be outdated, because it depends on the clock and not on `from`.
    if (known?.from === from) return withPresentTime(known);
    try {
      const isMe = model.extractSdkSenderId(message) === state.currentUserID;
      const fresh = isGroup
        ? model.convertSDKMessageToIGroupMessage(message, isMe)
        : model.convertSDKMessageToIMessage(message, isMe);
      // The SDK's send status is checked here, while its message is at hand; later callers only
      // have the converted one.
      if (fresh.isMe && isSendFailed(message)) ownFailures.add(fresh);
      converted.set(conversationID, { from, message: fresh });
      return fresh;
    } catch {
      return undefined;
    }
  }

  /** "刚刚" doesn't stay true. */
  function withPresentTime(known: { message: LastMessage }): LastMessage {
    const time = model.formatTime(known.message.timestamp);
    if (time !== known.message.time) {
      const renewed = { ...known.message, time };
      if (ownFailures.has(known.message)) ownFailures.add(renewed);
      // Stores the copy under the unchanged `from`, so later calls return this same object until
      // the label changes again.
      known.message = renewed;
    }
    return known.message;
  }

  return {
    convert,

    convertWithin(record: SdkConversation): UpdatedConversation {
      const { lastMessage, type, groupID } = record;
      if (!lastMessage) return { ...record, lastMessage: undefined };
      if ('senderId' in lastMessage) return record as UpdatedConversation;
      // A group ID is enough to treat the record as a group, whatever its type says.
      const isGroup = type === CONVERSATION_TYPE.GROUP || Boolean(groupID);
      return { ...record, lastMessage: convert(conversationIdOf(record), lastMessage, isGroup) ?? lastMessage };
    },

    isOwnFailure: (message: LastMessage) => ownFailures.has(message),
  };
}
