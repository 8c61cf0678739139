import { UnsyncedChanges } from './unsyncedChanges';

/**
 * Why one of the `send…` functions of `imService` couldn't send the last message to a single user. The outbox doesn't
 * set this. Code 20007 means that the receiver has blocked the sender.
 */
export interface LastSendError {
  code?: number;
  desc: string;
}

/** State that all parts of the chat service share. */
export class ChatState {
  isInitialized = false;
  isLoggedIn = false;
  currentUserID = '';
  /** Whether the server has refused the last login. `false` if the server couldn't be reached or the SDK has failed. */
  isLoginRefused = false;
  lastSendError: LastSendError | null = null;
  /** Ids of revoked messages. Each copy of such a message is shown as revoked, even if the SDK doesn't mark it. */
  readonly revokedMessageIds = new Set<string>();
  readonly unsyncedChanges = new UnsyncedChanges();
}
