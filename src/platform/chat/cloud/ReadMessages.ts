import type { Conversation } from '@tencentcloud/chat';

import type { Message } from './messages';

/** The messages that have come, left or been read in this run: the SDK wants them back to revoke or delete them. */
export class ReadMessages {
  private readonly talks = new Map<string, Map<string, Message>>();

  add(messages: Message[]): void {
    for (const message of messages) {
      const talk = this.talks.get(message.conversationID) ?? new Map<string, Message>();
      // A page may have left before.
      message.isDeleted ||= talk.get(message.ID)?.isDeleted ?? false;
      this.talks.set(message.conversationID, talk.set(message.ID, message));
    }
  }

  get(id: string): Message | undefined {
    for (const talk of this.talks.values()) if (talk.has(id)) return talk.get(id);
    return undefined;
  }

  /** What was revoked is told without its id where the SDK hasn't kept it. */
  idOf({ ID, conversationID, sequence }: Message): string | undefined {
    const talk = [...(this.talks.get(conversationID)?.values() ?? [])];
    return ID || talk.find((message) => message.sequence === sequence)?.ID;
  }

  /**
   * The last one of a conversation, which names it without its id. After a deletion it also names an older one, or none,
   * where only the history has brought those before.
   */
  lastOf({ conversationID, lastMessage }: Conversation): Message | undefined {
    const { lastTime, lastSequence, fromAccount } = lastMessage;
    const talk = [...(this.talks.get(conversationID)?.values() ?? [])].filter(({ isDeleted }) => !isDeleted);
    const named = talk.findLast(({ sequence, from }) => sequence === lastSequence && from === fromAccount);
    const newest = talk
      .filter(({ status }) => status === 'success')
      .reduce<Message | undefined>((last, each) => (last && last.time >= each.time ? last : each), undefined);
    return newest && newest.time > lastTime ? newest : named;
  }

  forget = (conversationID: string) => void this.talks.delete(conversationID);
  clear = () => this.talks.clear();
}
