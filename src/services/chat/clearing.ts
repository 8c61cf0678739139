import { CODE, isOfTheLine, type ChatManager } from '../../platform/chat/chatSdk.types';
import type { ChatState } from './ChatState';
import type { HistoryPart } from './history';
import { codeOf, succeeds } from './succeeds';
import type { Deed } from './unheard';

const PAGE = 50;
const MOST_PAGES = 50;

/** Removing messages from this phone, and asking the chat screen to do so. */
export function clearing(sdk: ChatManager, state: ChatState, { getC2CHistoryPage }: HistoryPart) {
  const requests = new Set<string>();

  const deleteOne = (id: string) => codeOf(() => sdk.getMessageManager().deleteMessageFromLocalStorage({ id }));

  async function tell(deed: Deed): Promise<void> {
    const code = state.isLoggedIn ? await deleteOne(deed.message) : CODE.NOT_LOGGED_IN;
    if (code !== undefined && !isOfTheLine(code)) state.unheard.drop(deed);
  }

  /** All ids first: a page that starts from a deleted message would begin anew. */
  async function deleteOneByOne(userID: string): Promise<boolean> {
    const ids: string[] = [];
    for (let page = 0; page < MOST_PAGES; page += 1) {
      const { messages, hasMore, failed } = await getC2CHistoryPage(userID, PAGE, ids.at(-1));
      if (failed) return false;
      ids.push(...messages.map(({ id }) => id).filter(Boolean));
      if (!hasMore) break;
    }
    let allGone = true;
    for (const id of ids) allGone = (await deleteOne(id)) === CODE.OK && allGone;
    return allGone;
  }

  return {
    async deleteMessageFromLocalStorage(id: string): Promise<void> {
      if (!id) return;
      const deed = { kind: 'deleted', message: id } as const;
      state.unheard.add(deed);
      await tell(deed);
    },

    /** The line is back: what was deleted meanwhile goes for good. */
    makeUpForDeleting: () => state.unheard.all('deleted').forEach((deed) => void tell(deed)),

    isDeleted: state.unheard.isDeleted,

    /** True when nothing of the conversation is left. */
    async clearC2CLocalHistory(conversationID: string): Promise<boolean> {
      const userID = String(conversationID ?? '').replace(/^c2c_/i, '');
      if (!userID || !state.isLoggedIn) return false;
      const manager = sdk.getMessageManager();
      if (!manager.clearC2CHistoryMessage) return deleteOneByOne(userID);
      return succeeds(() => manager.clearC2CHistoryMessage!(userID));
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

export type ClearingPart = ReturnType<typeof clearing>;
