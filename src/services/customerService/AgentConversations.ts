import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { imService } from '../chat/IMService';
import { isCustomerServiceAccount } from '../chat/staff';
import type { ConversationStore } from '../chat/store/ConversationStore';
import { conversationStores } from '../chat/store/conversationStores';
import { toEntry, type Entry } from '../chat/store/entries';
import { buildNoticeKey, findNoticeKey } from './transcript';
import type { WhileActive } from './whileActive';

/** The user's chat conversations with customer-service agents: one for each agent, found by the agent's chat id. */
export class AgentConversations {
  private readonly stores = new Map<string, ConversationStore>();
  private readonly friendRequests = new Map<string, Promise<boolean>>();

  constructor(
    private readonly whileActive: WhileActive,
    private readonly onChange: () => void,
  ) {}

  all(): ConversationStore[] {
    return [...this.stores.values()];
  }

  getOrCreate(agent: string): ConversationStore {
    const known = this.stores.get(agent);
    if (known) return known;
    const store = conversationStores.get(`c2c_${agent}`);
    this.stores.set(agent, store);
    store.subscribe(this.onChange);
    return store;
  }

  /**
   * Asks the server to make the user and the agent friends in the chat, because only friends can write to each other.
   * Callers share one request, unless `isRetry` is set.
   */
  ensureFriend({ session_id, staff_im_uid }: CsSession, isRetry = false): Promise<boolean> {
    const requestKey = `${session_id} ${staff_im_uid}`;
    const known = this.friendRequests.get(requestKey);
    if (known && !isRetry) return known;
    const request = this.whileActive(apiService.csEnsureFriend(session_id)).then(({ success }) => {
      if (!success) this.friendRequests.delete(requestKey);
      return success;
    });
    this.friendRequests.set(requestKey, request);
    return request;
  }

  /**
   * Loads the latest conversation and all conversations with unread messages. If the screen is visible, marks them as
   * read.
   */
  async loadConversations(isVisible: () => boolean): Promise<void> {
    const conversations = (await this.whileActive(imService.getConversationList())).filter(({ userID }) =>
      isCustomerServiceAccount(userID),
    );
    const newest = conversations.toSorted((a, b) => b.lastMessageTime - a.lastMessageTime)[0];
    for (const conversation of conversations) {
      if (conversation !== newest && conversation.unreadCount === 0) continue;
      const store = this.getOrCreate(conversation.userID!);
      await this.whileActive(store.loadNewest());
      // A conversation that couldn't be loaded stays unread.
      if (isVisible() && conversation.unreadCount > 0 && store.getState().phase === 'ready')
        await this.whileActive(imService.markConversationAsRead(conversation.conversationID));
    }
  }

  openIfNew(agent: string): void {
    if (!this.stores.has(agent)) void this.getOrCreate(agent).loadNewest();
  }

  /** Whether an agent's conversation contains the notice that this session has ended. */
  hasEndNotice({ session_id }: CsSession): boolean {
    return this.all().some(({ id, getState }) =>
      getState().entries.some((entry) => findNoticeKey(entry, id) === buildNoticeKey('session_ended', session_id, id)),
    );
  }

  hasMessage = (id: string): boolean => this.findStoreOf(id) !== undefined;

  private findStoreOf = (id: string) =>
    this.all().find(({ getEntries }) => getEntries().some((entry) => entry.id === id));

  /**
   * Call this when a sent message arrives in the conversation. The message keeps its local files and its key, so that
   * its row on the screen stays the same.
   */
  mergeSentEntry(sentEntry: Entry): void {
    const store = this.findStoreOf(sentEntry.id);
    store?.setEntries(
      store.getEntries().map((entry) => (entry.id === sentEntry.id ? toEntry(entry, sentEntry) : entry)),
    );
  }

  /** Removes a message that the chat service first accepted and then reported as failed. The outbox sends it again. */
  removeEntry(conversationID: string, key: string): void {
    const store = this.all().find(({ id }) => id === conversationID);
    store?.setEntries(store.getEntries().filter((entry) => entry.key !== key));
  }

  loadOlder(): void {
    for (const store of this.all()) if (store.getState().olderStatus !== 'failed') void store.loadOlder();
  }
}
