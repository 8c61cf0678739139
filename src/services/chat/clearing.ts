import type { ChatManager } from '../../platform/chatSdk.types';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { HistoryPart } from './history';
import { succeeds } from './succeeds';

const PAGE = 50;
const MOST_PAGES = 50;

/** Removing messages from this phone, and asking the chat screen to do so. */
export function clearing(sdk: ChatManager, state: ChatState, { getC2CHistoryMessages }: HistoryPart) {
  const requests = new Set<string>();

  async function deleteMessageFromLocalStorage(id: string): Promise<void> {
    if (id && state.isLoggedIn) await succeeds(() => sdk.getMessageManager().deleteMessageFromLocalStorage({ id }));
  }

  /** All ids first: a page that starts from a deleted message would begin anew. */
  async function deleteOneByOne(userID: string): Promise<void> {
    const ids: string[] = [];
    for (let page = 0; page < MOST_PAGES; page += 1) {
      const messages = await getC2CHistoryMessages(userID, PAGE, ids.at(-1));
      ids.push(...messages.map(({ id }) => id).filter(Boolean));
      if (messages.length < PAGE) break;
    }
    for (const id of ids) await deleteMessageFromLocalStorage(id);
  }

  return {
    deleteMessageFromLocalStorage,

    async clearC2CLocalHistory(conversationID: string): Promise<void> {
      const userID = String(conversationID ?? '').replace(/^c2c_/i, '');
      if (!userID || !state.isLoggedIn) return;
      try {
        const manager = sdk.getMessageManager();
        if (manager.clearC2CHistoryMessage) await manager.clearC2CHistoryMessage(userID);
        else await deleteOneByOne(userID);
      } catch (error) {
        imWarn('[IMService] 清空聊天记录失败:', error);
      }
    },

    /** For a chat screen that may be open below: it empties itself when it comes back. */
    requestConversationClear(conversationID: string): void {
      const id = String(conversationID ?? '').trim();
      if (id) requests.add(id);
    },

    /** True once for each request. */
    consumeClearRequest: (conversationID?: string): boolean => requests.delete(String(conversationID ?? '').trim()),
  };
}
