/*
 * Converts the last message of a conversation to the app's format and reuses the result while
 * nothing that affects it has changed. Conversation records go through `convertInConversation`,
 * which passes their message to `convert`; single messages can go to `convert` directly. Both
 * share one entry per conversation, and a separate set remembers which converted messages the user
 * failed to send.
 */
import { CONVERSATION_TYPE, type SdkConversation, type SdkMessage } from '../../platform/chat/chatSdk.types';
import type { ChatState } from './ChatState';
import { getConversationID } from './getConversationID';
import type { IGroupMessage, IMessage } from './IMessage';
import { getMessageID, isSendFailed, type MessageConverter } from './messageConverter';

type LastMessage = IMessage | IGroupMessage;

/** A conversation as the SDK reports it, but with the last message in the app's own format. */
export type UpdatedConversation = Omit<SdkConversation, 'lastMessage'> & { lastMessage?: LastMessage | SdkMessage };

/** Caches the converted last message of each conversation. Converts it again only if the message has changed. */
export function createLastMessageCache(state: ChatState, converter: MessageConverter) {
  const converted = new Map<string, { source: string; message: LastMessage }>();
  // Holds object identities, so a copy of a failed message isn't recognised unless it is added as
  // well.
  const ownFailures = new WeakSet<LastMessage>();

  function convert(conversationID: string, message: SdkMessage, isGroup: boolean): LastMessage | undefined {
    // Compares by content, so an equal message in a new object still hits the cache. The user ID
    // decides `isMe`, and revocations are recorded outside the message, so both must be part of
    // the key.
    const source = JSON.stringify([message, state.currentUserID, state.revokedMessageIds.has(getMessageID(message))]);
    const cached = converted.get(conversationID);
    if (cached?.source === source) return updateTimeLabel(cached);
    try {
      const isMe = converter.extractSdkSenderId(message) === state.currentUserID;
      const fresh = isGroup
        ? converter.convertSDKMessageToIGroupMessage(message, isMe)
        : converter.convertSDKMessageToIMessage(message, isMe);
      if (fresh.isMe && isSendFailed(message)) ownFailures.add(fresh);
      converted.set(conversationID, { source, message: fresh });
      return fresh;
    } catch {
      // Nothing is stored after a failure, so the next call tries again.
      return undefined;
    }
  }

  /** Updates the time label, because "刚刚" (just now) is soon outdated. */
  function updateTimeLabel(cached: { message: LastMessage }): LastMessage {
    const time = converter.formatTime(cached.message.timestamp);
    if (time !== cached.message.time) {
      // Makes a copy, so objects that were already handed out keep their old label. The failure
      // mark has to move to the copy.
      const renewed = { ...cached.message, time };
      if (ownFailures.has(cached.message)) ownFailures.add(renewed);
      cached.message = renewed;
    }
    return cached.message;
  }

  return {
    convert,

    convertInConversation(record: SdkConversation): UpdatedConversation {
      const { lastMessage, type, groupID } = record;
      if (!lastMessage) return { ...record, lastMessage: undefined };
      // Messages with a `senderId` are already in the app's format and must not be converted
      // twice.
      if ('senderId' in lastMessage) return record as UpdatedConversation;
      const isGroup = type === CONVERSATION_TYPE.GROUP || Boolean(groupID);
      // If the conversion fails, the SDK's message stays in place, so callers must handle both
      // formats.
      return { ...record, lastMessage: convert(getConversationID(record), lastMessage, isGroup) ?? lastMessage };
    },

    isOwnFailedMessage: (message: LastMessage) => ownFailures.has(message),
  };
}
