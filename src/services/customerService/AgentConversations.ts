import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { readText } from '../../api/core/fields';
import { imService } from '../chat/IMService';
import { isCustomerServiceAccount } from '../chat/staff';
import type { ConversationStore } from '../chat/store/ConversationStore';
import { conversationStores } from '../chat/store/conversationStores';
import { getUnsentMessageStore } from '../chat/store/unsentMessages';
import { isLive, type ServiceSession } from './ServiceSession';
import { buildNoticeKey, findNoticeKey } from './transcript';
import type { WhileActive } from './whileActive';

/**
 * Stands for the agent who isn't there yet. The conversation with this id exists only on the phone: it contains the
 * user's messages that no agent has got yet.
 */
const NEXT_AGENT = 'service';

const DAY_S = 24 * 3600;

/** The user's chat conversations with customer-service agents: one for each agent, found by the agent's chat id. */
export class AgentConversations {
  private readonly stores = new Map<string, ConversationStore>();
  private readonly friendRequests = new Map<string, Promise<boolean>>();
  /** Call when the user signs out. The outboxes then stop waiting for `isServing`. */
  stop = () => {};
  private readonly stopped = new Promise<undefined>((resolve) => (this.stop = () => resolve(undefined)));

  constructor(
    private readonly whileActive: WhileActive,
    private readonly serviceSession: ServiceSession,
    private readonly onChange: () => void,
  ) {}

  all = (): ConversationStore[] => [...this.stores.keys()].map((agent) => this.getOrCreate(agent));

  getOrCreate(agent: string): ConversationStore {
    // Always ask `conversationStores`: after a sign-in, it replaces its stores once more when the chat login is
    // complete.
    const store = conversationStores.get(`c2c_${agent}`);
    if (store === this.stores.get(agent)) return store;
    store.isServing = (isStranger) => this.isServing(store, isStranger);
    this.stores.set(agent, store);
    store.subscribe(this.onChange);
    return store;
  }

  /** Returns the messages that wait for an agent. */
  getWaiting = () => this.getOrCreate(NEXT_AGENT);

  /** Returns the conversation with the agent who has the session now. */
  getCurrent(): ConversationStore | undefined {
    const { session } = this.serviceSession;
    const agent = isLive(session) && readText(session.staff_im_uid);
    return agent ? this.getOrCreate(agent) : undefined;
  }

  /**
   * Makes the user and the agent friends, and asks the server whether the agent has the session. Returns undefined if
   * the server doesn't respond.
   */
  private isServing(store: ConversationStore, isStranger: boolean): Promise<boolean | undefined> {
    const check = async () => {
      // Ask for the session last: it may end while the other request runs.
      if (this.getCurrent() === store) await this.ensureFriend(this.serviceSession.session!, isStranger);
      return (await this.serviceSession.queueLoad()) ? this.getCurrent() === store : undefined;
    };
    return Promise.race([check(), this.stopped]);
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

  /** Opens the conversations with unsent messages, so that the user sees these messages after a restart. */
  async openUnsent(userKey: string): Promise<void> {
    await this.whileActive(this.getWaiting().restored);
    const unsent = getUnsentMessageStore(userKey).getAll();
    const partners = unsent.map(({ conversationID }) => conversationID.replace('c2c_', ''));
    partners.filter(isCustomerServiceAccount).forEach((agent) => this.openIfNew(agent));
  }

  /**
   * Loads the latest conversation, others from the day before its last message, because an agent may have handed the
   * user over, and all conversations with unread messages. If the screen is visible, marks them as read.
   */
  async loadConversations(isVisible: () => boolean): Promise<void> {
    const conversations = (await this.whileActive(imService.getConversationList())).filter(({ userID }) =>
      isCustomerServiceAccount(userID),
    );
    const newestTime = Math.max(...conversations.map(({ lastMessageTime }) => lastMessageTime));
    for (const conversation of conversations) {
      if (conversation.lastMessageTime < newestTime - DAY_S && conversation.unreadCount === 0) continue;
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

  loadOlder(): void {
    for (const store of this.all()) if (store.getState().olderStatus !== 'failed') void store.loadOlder();
  }
}
