import { onBackground } from '../../../platform/device/foreground';
import { sessionState, subscribeToSession } from '../../session/session';
import type { IMessage } from '../IMessage';
import { imService, type IMService } from '../IMService';
import { checkAndLoginIM } from '../startUp';
import { ConversationStore } from './ConversationStore';
import { unsentOf, type Unsent } from './unsent';

/** The conversations that were opened in this run, for the present chat user. */
export class ConversationStores {
  private readonly stores = new Map<string, ConversationStore>();
  private readonly listeners = new Set<() => void>();
  private owner = '';

  constructor(
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
    /** What the present user has yet to send. */
    private readonly readUnsent: () => Promise<Unsent>,
  ) {
    onBackground(() => this.stores.forEach((store) => store.keepDraft()));
    chat.addMessageListener((message) => this.stores.get(`c2c_${message.senderId}`)?.receive(message));
    chat.addGroupMessageListener((message) => this.stores.get(`group_${message.groupID}`)?.receive(message));
    chat.addRevokedListener((id) => this.stores.forEach((store) => store.markRevoked(id)));
    chat.addMessageSendStatusListener(({ messageId }) => this.stores.forEach((store) => store.markFailed(messageId)));
    chat.addConversationUpdateListener((updates) => {
      this.forgetFormerUser();
      // The login or the line is back.
      if (updates.length === 0 && chat.getLoginStatus()) this.stores.forEach((store) => store.makeUp());
      for (const { conversationID = '', lastMessage } of updates) {
        // What this user has written elsewhere only comes this way.
        if (isOwnNews(lastMessage) && !chat.isOwnFailure(lastMessage))
          this.stores.get(conversationID)?.receive(lastMessage);
      }
    });
  }

  of(conversationID: string): ConversationStore {
    const known = this.stores.get(conversationID);
    if (known) return known;
    const store = new ConversationStore(conversationID, this.chat, this.logIn, this.readUnsent());
    this.stores.set(conversationID, store);
    return store;
  }

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  /** Somebody who comes back after a sign-out finds their words again; the next one finds nothing. */
  private forgetFormerUser(): void {
    const user = this.chat.getCurrentUserID();
    if (!user || user === this.owner) return;
    if (this.owner) this.startAnew();
    this.owner = user;
  }

  /** Another person is signed in, whom chat may let in much later. */
  startAnew(): void {
    this.owner = '';
    this.stores.forEach((store) => store.end());
    this.stores.clear();
    for (const listener of this.listeners) listener();
  }
}

const isOwnNews = (message: object | undefined): message is IMessage =>
  message !== undefined && 'senderId' in message && 'isMe' in message && message.isMe === true;

/** Known as soon as the stored session has been read. */
const person = () =>
  new Promise<string>((resolve) => {
    const look = () => {
      const { userKey } = sessionState();
      if (!userKey) return;
      stop();
      resolve(userKey);
    };
    const stop = subscribeToSession(look);
    look();
  });

export const conversationStores = new ConversationStores(imService, checkAndLoginIM, () => person().then(unsentOf));

let { userSwitchCount } = sessionState();
subscribeToSession(() => {
  if (userSwitchCount === sessionState().userSwitchCount) return;
  ({ userSwitchCount } = sessionState());
  conversationStores.startAnew();
});
