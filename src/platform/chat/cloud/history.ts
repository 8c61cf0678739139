import { CODE, type MessageManager, type SdkMessage, type SdkResult } from '../chatSdk.types';
import type { MessageCache } from './MessageCache';
import {
  getGroupConversationID,
  getUserConversationID,
  isDisplayable,
  isGroup,
  toSdkMessage,
  type Message,
} from './messages';
import type { Session } from './Session';

interface Page {
  /** Oldest first, at most 15. */
  messageList: Message[];
  isCompleted: boolean;
  nextMessageTime?: number | '';
  nextMessageSeq?: number | '';
}

const RATE_LIMITED = 2996;
const PAUSE_MS = 1000;
/**
 * How far the phone's clock may be ahead of the server's clock. The time of a sent message comes from the phone's
 * clock.
 */
const MAX_CLOCK_DIFFERENCE_S = 60;
const UNKNOWN_MESSAGE: SdkResult<never> = { code: CODE.INVALID, desc: 'no such message' };

/** Creates the SDK operations that load, revoke and delete messages. */
export function createHistoryOperations(session: Session, messageCache: MessageCache, onPageLoaded: () => void) {
  /**
   * Ids of messages to delete as soon as they are loaded, because the SDK can delete only messages that it has loaded.
   */
  const idsToDelete = new Set<string>();

  /**
   * Loads messages page by page, newest first, from the time or sequence number `from`. Stops when `isEnough` returns
   * `true` or no older messages exist.
   */
  async function loadBackwards(
    conversationID: string,
    isEnough: (messages: Message[]) => boolean,
    from?: number,
  ): Promise<SdkResult<Message[]>> {
    const found = new Map<string, Message>();
    for (let at = from; ;) {
      const position = isGroup(conversationID) ? { sequence: at } : { time: at };
      const { code, desc, data } = await session.call<Page>((chat) =>
        chat.getMessageListHopping({ conversationID, direction: 0, ...position }),
      );
      if (code === RATE_LIMITED) {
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

  async function deleteMessage(message: Message): Promise<SdkResult> {
    idsToDelete.delete(message.ID);
    if (message.isDeleted) return { code: CODE.OK, desc: '' };
    const result = await session.call((chat) => chat.deleteMessage([message]));
    // A page that was loaded during the deletion may have added a new copy of the message: mark that copy as deleted,
    // too.
    if (result.code === CODE.OK) Object.assign(messageCache.get(message.ID) ?? {}, { isDeleted: true });
    return result;
  }

  /**
   * Looks on the server for a message that was sent but got no response. `data` is undefined if the server doesn't have
   * the message, or if the search fails. Only `code` tells which.
   */
  async function findOnServer(conversationID: string, id: string, madeAt: number): Promise<SdkResult<Message>> {
    const isWanted = ({ ID }: Message) => ID === id;
    const isOlder = ({ time }: Message) => time < madeAt - MAX_CLOCK_DIFFERENCE_S;
    const { data, ...result } = await loadBackwards(conversationID, (all) => all.some(isWanted) || all.some(isOlder));
    return { ...result, data: data?.find(isWanted) };
  }

  /**
   * Returns up to `count` of the messages that `selectMessages` selects. Loads older messages until there are enough.
   */
  async function loadPage(
    conversationID: string,
    count: number,
    selectMessages: (messages: Message[]) => Message[],
    from?: number,
  ): Promise<SdkResult<SdkMessage[]>> {
    const { data, ...result } = await loadBackwards(conversationID, (all) => selectMessages(all).length >= count, from);
    if (!data) return result;
    messageCache.add(data);
    for (const message of data) if (idsToDelete.has(message.ID)) void deleteMessage(message);
    onPageLoaded();
    return { ...result, data: selectMessages(data).slice(0, count).map(toSdkMessage) };
  }

  return {
    getC2CHistoryMessageList(userID, count, lastMsgID) {
      const getDisplayable = (all: Message[]) => all.filter(isDisplayable);
      if (!lastMsgID) return loadPage(getUserConversationID(userID), count, getDisplayable);
      const last = messageCache.get(lastMsgID);
      const older = (all: Message[]) => {
        const at = all.findIndex(({ ID }) => ID === lastMsgID);
        return getDisplayable(at < 0 ? all.filter(({ time }) => time < (last?.time ?? 0)) : all.slice(at + 1));
      };
      // Start one second later: several messages can have the same second, and the server may or may not include the
      // last known one.
      return loadPage(getUserConversationID(userID), count, older, last && last.time + 1);
    },

    getGroupHistoryMessageList: (groupID, count) =>
      loadPage(getGroupConversationID(groupID), count, (all) => all.filter(isDisplayable)),

    revokeMessage: async (id) => {
      const message = messageCache.get(id);
      return message ? session.call((chat) => chat.revokeMessage(message)) : UNKNOWN_MESSAGE;
    },
    getMessageOnlineUrl: async (id) => {
      const message = messageCache.get(id);
      return message ? { code: CODE.OK, desc: '', data: toSdkMessage(message) } : UNKNOWN_MESSAGE;
    },
    /**
     * Deletes a message. If the message isn't loaded yet, returns `NO_ANSWER` and deletes it as soon as its page is
     * loaded.
     */
    async deleteMessageFromLocalStorage({ id }) {
      const message = messageCache.get(id);
      if (message?.status === 'success') return deleteMessage(message);
      if (message) {
        // The SDK may consider this message unsent. It would then report success without deleting the message on the
        // server. So load the server's copy, and delete that one.
        const { data, ...result } = await findOnServer(message.conversationID, id, message.time);
        if (!data) return result;
        messageCache.add([data]);
        return deleteMessage(data);
      }
      idsToDelete.add(id);
      return { code: CODE.NO_ANSWER, desc: 'not read yet' };
    },

    findOnServer,

    reset: () => idsToDelete.clear(),
  } satisfies Partial<MessageManager> & Record<string, unknown>;
}

export type HistoryOperations = ReturnType<typeof createHistoryOperations>;
