import type { UpdatedConversation } from './lastMessageCache';
import { Listeners } from './Listeners';

/** Listeners for two events that the session and the tab bars need before the chat service is loaded. */
export class EarlyListeners {
  readonly kickedOrExpired = new Listeners();
  /** These listeners stay registered when the user logs out and in again. */
  readonly conversationUpdates = new Listeners<UpdatedConversation[]>();
}

export const earlyListeners = new EarlyListeners();
