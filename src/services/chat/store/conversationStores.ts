import { onBackground } from '../../../platform/device/foreground';
import { sessionState, subscribeToSession } from '../../session/session';
import type { IMessage } from '../IMessage';
import { imService, type IMService } from '../IMService';
import { checkAndLoginIM } from '../startUp';
import { ConversationStore } from './ConversationStore';
import { getUnsentMessageStore, type UnsentMessages } from './unsentMessages';

/** The conversations that were opened in this run, for the user who is logged into chat. */
export class ConversationStores {
  private readonly stores = new Map<string, ConversationStore>();
  private readonly listeners = new Set<() => void>();
  private userID = '';

  constructor(
    private readonly chat: IMService,
    private readonly logIn: () => Promise<boolean>,
    private readonly loadUnsent: () => Promise<UnsentMessages>,
  ) {
    onBackground(() => this.stores.forEach((store) => store.saveDraft()));
    chat.addMessageListener((message) => this.stores.get(`c2c_${message.senderId}`)?.receive(message));
    chat.addGroupMessageListener((message) => this.stores.get(`group_${message.groupID}`)?.receive(message));
    chat.addRevokedListener((id) => this.stores.forEach((store) => store.markRevoked(id)));
    chat.addMessageSendStatusListener(({ messageId }) => this.stores.forEach((store) => store.markFailed(messageId)));
    chat.addConnectListener(() => this.stores.forEach((store) => store.handleReconnect()));
    chat.addConversationUpdateListener((updates) => {
      this.resetIfUserChanged();
      for (const { conversationID = '', lastMessage } of updates) {
        // Show the messages that this user has sent from another device. In chats between two users, only this event
        // reports them.
        if (isOwnMessage(lastMessage) && !chat.isOwnFailedMessage(lastMessage))
          this.stores.get(conversationID)?.receive(lastMessage);
      }
    });
  }

  get(conversationID: string): ConversationStore {
    const existing = this.stores.get(conversationID);
    if (existing) return existing;
    const store = new ConversationStore(conversationID, this.chat, this.logIn, this.loadUnsent());
    this.stores.set(conversationID, store);
    return store;
  }

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  /** If the same user logs in again, the conversations stay, with their drafts. For another user they are removed. */
  private resetIfUserChanged(): void {
    const user = this.chat.getCurrentUserID();
    if (!user || user === this.userID) return;
    if (this.userID) this.reset();
    this.userID = user;
  }

  /** Call when another user has signed in. Don't wait for the chat login, which may succeed much later. */
  reset(): void {
    this.userID = '';
    this.stores.forEach((store) => store.handleUserChange());
    this.stores.clear();
    for (const listener of this.listeners) listener();
  }
}

const isOwnMessage = (message: object | undefined): message is IMessage =>
  message !== undefined && 'senderId' in message && 'isMe' in message && message.isMe === true;

/** Returns the user's key as soon as the stored session has been read. */
const waitForUserKey = () =>
  new Promise<string>((resolve) => {
    const check = () => {
      const { userKey } = sessionState();
      if (!userKey) return;
      stop();
      resolve(userKey);
    };
    const stop = subscribeToSession(check);
    check();
  });

export const conversationStores = new ConversationStores(imService, checkAndLoginIM, () =>
  waitForUserKey().then(getUnsentMessageStore),
);

let { userSwitchCount } = sessionState();
subscribeToSession(() => {
  if (userSwitchCount === sessionState().userSwitchCount) return;
  ({ userSwitchCount } = sessionState());
  conversationStores.reset();
});
