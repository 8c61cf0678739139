import { apiService } from '../../api/ApiService';
import type { CsSession } from '../../api/base/customerService';
import { imService } from '../chat/IMService';
import { isStaff } from '../chat/staff';
import type { ConversationStore } from '../chat/store/ConversationStore';
import { conversationStores } from '../chat/store/conversationStores';
import { entryOf, type Entry } from '../chat/store/entries';
import type { Own } from './own';
import { noticeIn, noticeName } from './transcript';

/** The conversations with everybody of the service who has ever answered: one for each agent, under their chat id. */
export class AgentTalks {
  private readonly stores = new Map<string, ConversationStore>();
  private readonly introductions = new Map<string, Promise<boolean>>();

  constructor(
    private readonly own: Own,
    private readonly onChange: () => void,
  ) {}

  all(): ConversationStore[] {
    return [...this.stores.values()];
  }

  with(agent: string): ConversationStore {
    const known = this.stores.get(agent);
    if (known) return known;
    const store = conversationStores.of(`c2c_${agent}`);
    this.stores.set(agent, store);
    store.subscribe(this.onChange);
    return store;
  }

  /** The chat lets only friends write to each other; the platform makes them friends. One request serves all who ask. */
  introduce({ session_id, staff_im_uid }: CsSession, isAnew = false): Promise<boolean> {
    const both = `${session_id} ${staff_im_uid}`;
    const known = this.introductions.get(both);
    if (known && !isAnew) return known;
    const running = this.own(apiService.csEnsureFriend(session_id)).then(({ success }) => {
      if (!success) this.introductions.delete(both);
      return success;
    });
    this.introductions.set(both, running);
    return running;
  }

  /** The latest one is there again, and every answer that came since. */
  async recall(isSeen: () => boolean): Promise<void> {
    const talks = (await this.own(imService.getConversationList())).filter(({ userID }) => isStaff(userID));
    const newest = talks.toSorted((a, b) => b.lastMessageTime - a.lastMessageTime)[0];
    for (const talk of talks) {
      if (talk !== newest && talk.unreadCount === 0) continue;
      const store = this.with(talk.userID!);
      await this.own(store.open());
      // What could not be shown stays unread.
      if (isSeen() && talk.unreadCount > 0 && store.getShown().phase === 'ready')
        await this.own(imService.markConversationAsRead(talk.conversationID));
    }
  }

  /** Somebody writes who has not been heard of before. */
  openNew(agent: string): void {
    if (!this.stores.has(agent)) void this.with(agent).open();
  }

  /** An agent has said that this session is over. */
  haveEnded({ session_id }: CsSession): boolean {
    return this.all().some(({ id, getShown }) =>
      getShown().entries.some((entry) => noticeIn(entry, id) === noticeName('session_ended', session_id, id)),
    );
  }

  have = (id: string): boolean => this.holder(id) !== undefined;

  private holder = (id: string) => this.all().find(({ getEntries }) => getEntries().some((entry) => entry.id === id));

  /** What has arrived keeps its files here, and its place on the screen. */
  takeOver(own: Entry): void {
    const store = this.holder(own.id);
    store?.setEntries(store.getEntries().map((entry) => (entry.id === own.id ? entryOf(entry, own) : entry)));
  }

  /** The chat took it, and has told later that it did not arrive. */
  giveBack(conversationID: string, key: string): void {
    const store = this.all().find(({ id }) => id === conversationID);
    store?.setEntries(store.getEntries().filter((entry) => entry.key !== key));
  }

  loadOlder(): void {
    for (const store of this.all()) if (store.getShown().older !== 'failed') void store.loadOlder();
  }
}
