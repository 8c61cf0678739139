import { CODE, isConnectionError, type ChatManager } from '../../platform/chat/chatSdk.types';
import { callSdk, trySdkCall } from './callSdk';
import type { ChatState } from './ChatState';
import type { HistoryPart } from './history';
import type { UnsyncedChange } from './unsyncedChanges';

const PAGE_SIZE = 50;
const MAX_PAGES = 50;

/** Deletes messages only for this user, and asks open chat screens to clear their messages. */
export function createDeletionPart(sdk: ChatManager, state: ChatState, { getC2CHistoryPage }: HistoryPart) {
  const clearRequests = new Set<string>();

  const deleteOne = (id: string) => callSdk(() => sdk.getMessageManager().deleteMessageFromLocalStorage({ id }));

  async function sendDeletion(change: UnsyncedChange): Promise<void> {
    const code = state.isLoggedIn ? await deleteOne(change.messageID) : CODE.NOT_LOGGED_IN;
    if (code !== undefined && !isConnectionError(code)) state.unsyncedChanges.remove(change);
  }

  /**
   * Loads all ids before it deletes anything: a page that starts after a deleted message would start again at the
   * newest message.
   */
  async function deleteOneByOne(userID: string): Promise<boolean> {
    const ids: string[] = [];
    for (let page = 0; page < MAX_PAGES; page += 1) {
      const { messages, hasMore, failed } = await getC2CHistoryPage(userID, PAGE_SIZE, ids.at(-1));
      if (failed) return false;
      ids.push(...messages.map(({ id }) => id).filter(Boolean));
      if (!hasMore) break;
    }
    let areAllDeleted = true;
    for (const id of ids) areAllDeleted = (await deleteOne(id)) === CODE.OK && areAllDeleted;
    return areAllDeleted;
  }

  return {
    async deleteMessageFromLocalStorage(id: string): Promise<void> {
      if (!id) return;
      const change = { kind: 'deleted', messageID: id } as const;
      state.unsyncedChanges.add(change);
      await sendDeletion(change);
    },

    /** Call after a reconnect: repeats deletions that haven't reached the chat server. */
    resendDeletions: () => state.unsyncedChanges.getAll('deleted').forEach((change) => void sendDeletion(change)),

    isDeleted: state.unsyncedChanges.isDeleted,

    /**
     * Deletes all messages of a conversation, but only for this user. Returns `false` if some of them may still exist.
     */
    async clearC2CLocalHistory(conversationID: string): Promise<boolean> {
      const userID = String(conversationID ?? '').replace(/^c2c_/i, '');
      if (!userID || !state.isLoggedIn) return false;
      const manager = sdk.getMessageManager();
      if (!manager.clearC2CHistoryMessage) return deleteOneByOne(userID);
      return trySdkCall(() => manager.clearC2CHistoryMessage!(userID));
    },

    /**
     * Asks a chat screen that may still be open to clear its messages. The screen does so when it becomes visible
     * again.
     */
    requestConversationClear(conversationID: string): void {
      const id = String(conversationID ?? '').trim();
      if (id) clearRequests.add(id);
    },

    /** Returns whether the chat screen has to clear its messages, and removes the request. */
    consumeClearRequest: (conversationID?: string): boolean =>
      clearRequests.delete(String(conversationID ?? '').trim()),
  };
}

export type DeletionPart = ReturnType<typeof createDeletionPart>;
