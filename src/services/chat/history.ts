import type { ChatManager, SdkMessage, SdkResult } from '../../platform/chat/chatSdk.types';
import { withTimeout } from '../exactlyOnce/withTimeout';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';
import type { IGroupMessage, IMessage } from './IMessage';
import { idOf, type MessageModel } from './messageModel';

const HISTORY_LIMIT_MS = 30_000;
const NOTHING_THERE = 6017;

export interface HistoryPage<Message = IMessage> {
  /** Newest first. */
  messages: Message[];
  /** Older ones follow. */
  hasMore: boolean;
  /** Some of the page could not be read: its end is not the beginning of the conversation. */
  failed: boolean;
}

/** What was said before. */
export function history(
  sdk: ChatManager,
  state: ChatState,
  model: MessageModel,
  { lastMessageWith }: ConversationPart,
) {
  /** Without what was deleted here, or never got through. */
  const shown = (page: SdkMessage[]) =>
    model.filterOutSendFailedMessages(page).filter((message) => !state.unheard.isDeleted(idOf(message)));

  /** Each by itself: one that can't be read, whoever has sent it, takes no other along. */
  const read = <Message>(page: SdkMessage[], convert: (message: SdkMessage, isMe: boolean) => Message): Message[] =>
    page.flatMap((each) => {
      try {
        return shown([each]).map((message) => convert(message, model.inferIsMeFromSdkMessage(message)));
      } catch (error) {
        imWarn('[IMService] 无法读取一条历史消息:', error);
        return [];
      }
    });

  /** One page with the user's own failed sends left out, and as many messages as asked for all the same. */
  async function getC2CHistoryPage(
    userID: string,
    count: number | string = 20,
    lastMsgID?: string,
  ): Promise<HistoryPage> {
    const user = String(userID ?? '').trim();
    const wanted = typeof count === 'number' ? count : Number.parseInt(count, 10);
    const messages: IMessage[] = [];
    if (!user) return { messages, hasMore: false, failed: false };
    if (!state.isLoggedIn) return { messages, hasMore: true, failed: true };

    let cursor = lastMsgID?.trim() || undefined;
    while (messages.length < wanted) {
      let page: SdkMessage[] | undefined;
      try {
        page = await readPage(user, wanted, cursor);
      } catch (error) {
        imWarn('[IMService] 读取历史消息失败:', error);
        return { messages, hasMore: true, failed: true };
      }
      messages.push(...read(page, model.convertSDKMessageToIMessage));
      cursor = page.length < wanted ? undefined : idOf(page.at(-1)!);
      if (!cursor) return { messages: messages.slice(0, wanted), hasMore: messages.length > wanted, failed: false };
    }
    return { messages: messages.slice(0, wanted), hasMore: true, failed: false };
  }

  async function readPage(user: string, count: number, cursor?: string): Promise<SdkMessage[]> {
    const answer = sdk.getMessageManager().getC2CHistoryMessageList(user, count, cursor);
    const result = await withTimeout(HISTORY_LIMIT_MS, answer, '获取历史消息超时');
    if (result.code === 0) return messagesIn(result);
    if (result.code === NOTHING_THERE || result.desc?.includes('cannot be nil')) return [];
    throw new Error(`${result.code} ${result.desc}`);
  }

  /** The newest messages of a group, without those that the user tried to send in vain; older ones can't be had. */
  async function getGroupHistoryPage(groupID: string, count = 20): Promise<HistoryPage<IGroupMessage>> {
    try {
      const answer = sdk.getMessageManager().getGroupHistoryMessageList(groupID, count);
      const result = await withTimeout(HISTORY_LIMIT_MS, answer, '获取群历史消息超时');
      if (result.code !== 0) throw new Error(`${result.code} ${result.desc}`);
      const messages = read(messagesIn(result), model.convertSDKMessageToIGroupMessage);
      return { messages, hasMore: false, failed: false };
    } catch (error) {
      imWarn('[IMService] 读取群历史消息失败:', error);
      return { messages: [], hasMore: false, failed: true };
    }
  }

  return {
    getC2CHistoryPage,

    /** The same as a plain list. When nothing can be read, it holds the conversation's last message. */
    async getC2CHistoryMessages(userID: string, count: number | string = 20, lastMsgID?: string): Promise<IMessage[]> {
      const { messages, failed } = await getC2CHistoryPage(userID, count, lastMsgID);
      if (!failed || messages.length > 0) return messages;
      const last = await lastMessageWith(String(userID ?? '').trim());
      return last ? [last] : [];
    },

    getGroupHistoryPage,

    getGroupHistoryMessages: async (groupID: string, count = 20): Promise<IGroupMessage[]> =>
      (await getGroupHistoryPage(groupID, count)).messages,
  };
}

export type HistoryPart = ReturnType<typeof history>;

function messagesIn({ data }: SdkResult<SdkMessage[] | { messageList?: SdkMessage[] }>): SdkMessage[] {
  const list = Array.isArray(data) ? data : data?.messageList;
  return Array.isArray(list) ? list : [];
}
