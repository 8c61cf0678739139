import type { Conversation } from '@tencentcloud/chat';

import type { Message } from './messages';

/**
 * Keeps the messages that were received, sent or loaded in this run. The SDK needs its own message objects to revoke or
 * delete a message.
 */
export class MessageCache {
  private readonly conversations = new Map<string, Map<string, Message>>();

  add(messages: Message[]): void {
    for (const message of messages) {
      const conversation = this.conversations.get(message.conversationID) ?? new Map<string, Message>();
      // Keep `isDeleted`: a history page that was requested before the deletion still contains the message as not
      // deleted.
      message.isDeleted ||= conversation.get(message.ID)?.isDeleted ?? false;
      this.conversations.set(message.conversationID, conversation.set(message.ID, message));
    }
  }

  get(id: string): Message | undefined {
    for (const conversation of this.conversations.values()) if (conversation.has(id)) return conversation.get(id);
    return undefined;
  }

  /**
   * Returns the message's id. If the SDK reports a revoked message without an id, finds the id by the sequence number.
   */
  findMessageID({ ID, conversationID, sequence }: Message): string | undefined {
    const messages = [...(this.conversations.get(conversationID)?.values() ?? [])];
    return ID || messages.find((message) => message.sequence === sequence)?.ID;
  }

  /**
   * Returns the last message of a conversation with its id, which the SDK's conversation list doesn't contain.
   *
   * After a deletion, that list may show an older message or none. Then returns the newest message in this cache.
   */
  findLastMessage({ conversationID, lastMessage }: Conversation): Message | undefined {
    const { lastTime, lastSequence, fromAccount } = lastMessage;
    const messages = [...(this.conversations.get(conversationID)?.values() ?? [])].filter(
      ({ isDeleted }) => !isDeleted,
    );
    const named = messages.findLast(({ sequence, from }) => sequence === lastSequence && from === fromAccount);
    const newest = messages
      .filter(({ status }) => status === 'success')
      .reduce<Message | undefined>((last, each) => (last && last.time >= each.time ? last : each), undefined);
    return newest && newest.time > lastTime ? newest : named;
  }

  removeConversation = (conversationID: string) => void this.conversations.delete(conversationID);
  clear = () => this.conversations.clear();
}
