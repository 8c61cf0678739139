import { Unheard } from './unheard';

/** A failed one-to-one send. Code 20007: the receiver has put the sender on the blacklist. */
export interface LastSendError {
  code?: number;
  desc: string;
}

/** What the parts of the chat service share. */
export class ChatState {
  isInitialized = false;
  isLoggedIn = false;
  currentUserID = '';
  /** The service has refused the last login; otherwise nobody could be reached. */
  isRefused = false;
  lastSendError: LastSendError | null = null;
  /** Messages known to be revoked, wherever they turn up again. */
  readonly revokedMessageIds = new Set<string>();
  readonly unheard = new Unheard();
}
