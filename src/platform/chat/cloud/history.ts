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
export function history(session: Session, messages: ReadMessages) {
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
    return message.isDeleted ? { code: CODE.OK, desc: '' } : session.ask((chat) => chat.deleteMessage([message]));
  }

  function shown(conversationID: string, page: Message[], count: number): SdkMessage[] {
    read.add(conversationID);
    messages.add(page);
    for (const message of page) if (toDelete.has(message.ID)) void deleteNow(message);
    return page.slice(0, count).map(asSdkMessage);
  }

  async function newest(conversationID: string, count: number): Promise<SdkResult<SdkMessage[]>> {
    const { data, ...result } = await readBack(conversationID, (all) => all.filter(isSaid).length >= count);
    return { ...result, data: data && shown(conversationID, data.filter(isSaid), count) };
  }

  return {
    async getC2CHistoryMessageList(userID, count, lastMsgID) {
      const conversationID = withUser(userID);
      if (!lastMsgID) return newest(conversationID, count);
      const mark = messages.get(lastMsgID);
      const isMark = ({ ID }: Message) => ID === lastMsgID;
      // Several share a second, so that the mark's own is read again.
      const isPast = (all: Message[]) => all.some(isMark) || all.at(-1)!.time < (mark?.time ?? 0);
      const older = (all: Message[]) =>
        all.some(isMark) ? all.slice(all.findIndex(isMark) + 1) : all.filter(({ time }) => time <= (mark?.time ?? 0));
      const { data, ...result } = await readBack(
        conversationID,
        (all) => isPast(all) && older(all).length >= count,
        mark && mark.time + 1,
      );
      return { ...result, data: data && shown(conversationID, older(data), count) };
    },

    getGroupHistoryMessageList: (groupID, count) => newest(inGroup(groupID), count),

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
      if (message) return deleteNow(message);
      toDelete.add(id);
      return { code: CODE.NO_ANSWER, desc: 'not read yet' };
    },

    /** Whether the service has a message that left without an answer. */
    async find(conversationID: string, id: string, madeAt: number): Promise<SdkResult<Message>> {
      const isIt = ({ ID }: Message) => ID === id;
      const isPast = (all: Message[]) => all.some(isIt) || all.at(-1)!.time < madeAt - CLOCKS_S;
      const { data, ...result } = await readBack(conversationID, isPast);
      return { ...result, data: data?.find(isIt) };
    },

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
