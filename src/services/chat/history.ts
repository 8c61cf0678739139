import type { ChatManager, SdkMessage, SdkResult } from '../../platform/chat/chatSdk.types';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';
import type { IGroupMessage, IMessage } from './IMessage';
import { getMessageID, type MessageConverter } from './messageConverter';

const HISTORY_TIMEOUT_MS = 30_000;
const NO_HISTORY_CODE = 6017;

export interface HistoryPage<Message = IMessage> {
  /** Newest first. */
  messages: Message[];
  hasMore: boolean;
  /**
   * Whether a part of the page couldn't be loaded. If so, the conversation may have older messages than the page shows.
   */
  failed: boolean;
}

export function createHistoryPart(
  sdk: ChatManager,
  state: ChatState,
  converter: MessageConverter,
  { loadLastMessageWith }: ConversationPart,
) {
  /** Removes messages that the user has deleted, and the user's own messages that weren't sent. */
  const removeHidden = (page: SdkMessage[]) =>
    converter
      .filterOutSendFailedMessages(page)
      .filter((message) => !state.unsyncedChanges.isDeleted(getMessageID(message)));

  /** Converts each message separately, so that an invalid message doesn't make the whole page fail. */
  const convertAll = <Message>(
    page: SdkMessage[],
    convert: (message: SdkMessage, isMe: boolean) => Message,
  ): Message[] =>
    page.flatMap((each) => {
      try {
        return removeHidden([each]).map((message) => convert(message, converter.inferIsMeFromSdkMessage(message)));
      } catch (error) {
        imWarn('[IMService] 无法读取一条历史消息:', error);
        return [];
      }
    });

  /**
   * Loads `count` messages. Deleted messages and the user's own unsent ones are left out, so this may need several
   * requests.
   */
  async function getC2CHistoryPage(
    userID: string,
    count: number | string = 20,
    lastMsgID?: string,
  ): Promise<HistoryPage> {
    const user = String(userID ?? '').trim();
    const messageCount = typeof count === 'number' ? count : Number.parseInt(count, 10);
    const messages: IMessage[] = [];
    if (!user) return { messages, hasMore: false, failed: false };
    if (!state.isLoggedIn) return { messages, hasMore: true, failed: true };

    let cursor = lastMsgID?.trim() || undefined;
    while (messages.length < messageCount) {
      let page: SdkMessage[] | undefined;
      try {
        page = await requestPage(user, messageCount, cursor);
      } catch (error) {
        imWarn('[IMService] 读取历史消息失败:', error);
        return { messages, hasMore: true, failed: true };
      }
      messages.push(...convertAll(page, converter.convertSDKMessageToIMessage));
      cursor = page.length < messageCount ? undefined : getMessageID(page.at(-1)!);
      if (!cursor)
        return { messages: messages.slice(0, messageCount), hasMore: messages.length > messageCount, failed: false };
    }
    return { messages: messages.slice(0, messageCount), hasMore: true, failed: false };
  }

  async function requestPage(user: string, count: number, cursor?: string): Promise<SdkMessage[]> {
    const request = sdk.getMessageManager().getC2CHistoryMessageList(user, count, cursor);
    const result = await withTimeout(HISTORY_TIMEOUT_MS, request, '获取历史消息超时');
    if (result.code === 0) return getMessages(result);
    if (result.code === NO_HISTORY_CODE || result.desc?.includes('cannot be nil')) return [];
    throw new Error(`${result.code} ${result.desc}`);
  }

  /**
   * Loads the newest messages of a group, without the user's own unsent messages. The SDK can't load older group
   * messages.
   */
  async function getGroupHistoryPage(groupID: string, count = 20): Promise<HistoryPage<IGroupMessage>> {
    try {
      const request = sdk.getMessageManager().getGroupHistoryMessageList(groupID, count);
      const result = await withTimeout(HISTORY_TIMEOUT_MS, request, '获取群历史消息超时');
      if (result.code !== 0) throw new Error(`${result.code} ${result.desc}`);
      const messages = convertAll(getMessages(result), converter.convertSDKMessageToIGroupMessage);
      return { messages, hasMore: false, failed: false };
    } catch (error) {
      imWarn('[IMService] 读取群历史消息失败:', error);
      return { messages: [], hasMore: false, failed: true };
    }
  }

  return {
    getC2CHistoryPage,

    /**
     * Returns the messages without the page information. If nothing can be loaded, returns only the last message from
     * the conversation list.
     */
    async getC2CHistoryMessages(userID: string, count: number | string = 20, lastMsgID?: string): Promise<IMessage[]> {
      const { messages, failed } = await getC2CHistoryPage(userID, count, lastMsgID);
      if (!failed || messages.length > 0) return messages;
      const last = await loadLastMessageWith(String(userID ?? '').trim());
      return last ? [last] : [];
    },

    getGroupHistoryPage,

    /** No screen uses this function, because it doesn't tell whether loading has failed. */
    getGroupHistoryMessages: async (groupID: string, count = 20): Promise<IGroupMessage[]> =>
      (await getGroupHistoryPage(groupID, count)).messages,
  };
}

export type HistoryPart = ReturnType<typeof createHistoryPart>;

function getMessages({ data }: SdkResult<SdkMessage[] | { messageList?: SdkMessage[] }>): SdkMessage[] {
  const list = Array.isArray(data) ? data : data?.messageList;
  return Array.isArray(list) ? list : [];
}
