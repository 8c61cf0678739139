import { CODE, type MessageManager, type SdkMessage, type SdkResult } from '../chatSdk.types';
import { asSdkMessage, inGroup, isGroup, isSaid, withUser, type Message } from './messages';
import type { ReadMessages } from './ReadMessages';
import type { Session } from './Session';

interface Page {
  /** Oldest first, 15 at most. */
  messageList: Message[];
  isCompleted: boolean;
  nextMessageTime?: number | '';
  nextMessageSeq?: number | '';
}

const TOO_OFTEN = 2996;
const PAUSE_MS = 1000;
/** So far back the messages are looked for that came while the line was down. */
const MOST_MISSED = 100;
/** The service's clock may be behind the one by which a message was named. */
const CLOCKS_S = 60;
const UNKNOWN: SdkResult<never> = { code: CODE.INVALID, desc: 'no such message' };

/** What was said before. */
export function history(session: Session, messages: ReadMessages, onRead: () => void) {
  /** Deleted by an earlier run, or before its page was read here. */
  const toDelete = new Set<string>();
  /** Conversations whose pages people have seen. */
  const read = new Set<string>();

  /** Newest first, back from a moment until there are enough, or no more. */
  async function readBack(
    conversationID: string,
    isEnough: (messages: Message[]) => boolean,
    from?: number,
  ): Promise<SdkResult<Message[]>> {
    const found = new Map<string, Message>();
    for (let at = from; ;) {
      const place = isGroup(conversationID) ? { sequence: at } : { time: at };
      const { code, desc, data } = await session.ask<Page>((chat) =>
        chat.getMessageListHopping({ conversationID, direction: 0, ...place }),
      );
      if (code === TOO_OFTEN) {
        await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
        continue;
      }
      if (code !== CODE.OK || !data) return { code, desc };
      for (const message of data.messageList.toReversed()) found.set(message.ID, message);
      const all = [...found.values()];
      const next = data.nextMessageTime || data.nextMessageSeq;
      if (data.isCompleted || !next || isEnough(all)) return { code, desc, data: all };
      at = next;
    }
  }

  async function deleteNow(message: Message): Promise<SdkResult> {
    toDelete.delete(message.ID);
    if (message.isDeleted) return { code: CODE.OK, desc: '' };
    const result = await session.ask((chat) => chat.deleteMessage([message]));
    // A page that was read meanwhile has brought it once more.
    if (result.code === CODE.OK) Object.assign(messages.get(message.ID) ?? {}, { isDeleted: true });
    return result;
  }

  /** Whether the service has a message that left without an answer. */
  async function find(conversationID: string, id: string, madeAt: number): Promise<SdkResult<Message>> {
    const isIt = ({ ID }: Message) => ID === id;
    const isOlder = ({ time }: Message) => time < madeAt - CLOCKS_S;
    const { data, ...result } = await readBack(conversationID, (all) => all.some(isIt) || all.some(isOlder));
    return { ...result, data: data?.find(isIt) };
  }

  /** `count` of those that `wanted` picks from the messages that were read. */
  async function page(
    conversationID: string,
    count: number,
    wanted: (messages: Message[]) => Message[],
    from?: number,
  ): Promise<SdkResult<SdkMessage[]>> {
    const { data, ...result } = await readBack(conversationID, (all) => wanted(all).length >= count, from);
    if (!data) return result;
    read.add(conversationID);
    messages.add(data);
    for (const message of data) if (toDelete.has(message.ID)) void deleteNow(message);
    onRead();
    return { ...result, data: wanted(data).slice(0, count).map(asSdkMessage) };
  }

  return {
    getC2CHistoryMessageList(userID, count, lastMsgID) {
      const said = (all: Message[]) => all.filter(isSaid);
      if (!lastMsgID) return page(withUser(userID), count, said);
      const last = messages.get(lastMsgID);
      const older = (all: Message[]) => {
        const at = all.findIndex(({ ID }) => ID === lastMsgID);
        return said(at < 0 ? all.filter(({ time }) => time < (last?.time ?? 0)) : all.slice(at + 1));
      };
      // Several share a second, and the service may or may not count the one that is named.
      return page(withUser(userID), count, older, last && last.time + 1);
    },

    getGroupHistoryMessageList: (groupID, count) => page(inGroup(groupID), count, (all) => all.filter(isSaid)),

    revokeMessage: async (id) => {
      const message = messages.get(id);
      return message ? session.ask((chat) => chat.revokeMessage(message)) : UNKNOWN;
    },
    getMessageOnlineUrl: async (id) => {
      const message = messages.get(id);
      return message ? { code: CODE.OK, desc: '', data: asSdkMessage(message) } : UNKNOWN;
    },
    /** One that isn't known yet is deleted once its page has been read; until then nobody has done it. */
    async deleteMessageFromLocalStorage({ id }) {
      const message = messages.get(id);
      if (message?.status === 'success') return deleteNow(message);
      if (message) {
        // The SDK says yes to one that it takes for unsent, and leaves it to the service.
        const { data, ...result } = await find(message.conversationID, id, message.time);
        if (!data) return result;
        messages.add([data]);
        return deleteNow(data);
      }
      toDelete.add(id);
      return { code: CODE.NO_ANSWER, desc: 'not read yet' };
    },

    find,

    isRead: (conversationID: string) => read.has(conversationID),
    allRead: () => [...read],

    /** What has come since somebody last looked, oldest first. */
    async missed(conversationID: string): Promise<Message[]> {
      const isKnown = ({ ID }: Message) => messages.get(ID) !== undefined;
      const isEnough = (all: Message[]) => all.some(isKnown) || all.length >= MOST_MISSED;
      const { data = [] } = await readBack(conversationID, isEnough);
      return data.filter((message) => !isKnown(message)).toReversed();
    },

    forget(): void {
      toDelete.clear();
      read.clear();
    },
  } satisfies Partial<MessageManager> & Record<string, unknown>;
}

export type History = ReturnType<typeof history>;
