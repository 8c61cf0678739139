import { UnsyncedChanges } from './unsyncedChanges';

/** Why the last message to a single user wasn't sent. Code 20007 means that the receiver has blocked the sender. */
export interface LastSendError {
  code?: number;
  desc: string;
}

/** State that all parts of the chat service share. */
export class ChatState {
  isInitialized = false;
  isLoggedIn = false;
  currentUserID = '';
  /** Whether the server has refused the last login. Stays `false` if the server couldn't be reached. */
  isLoginRefused = false;
  lastSendError: LastSendError | null = null;
  /** Ids of revoked messages. Each copy of such a message is shown as revoked, even if the SDK doesn't mark it. */
  readonly revokedMessageIds = new Set<string>();
  readonly unsyncedChanges = new UnsyncedChanges();
}
