import type { UpdatedConversation } from './lastMessages';
import { Listeners } from './Listeners';

/** The two events that the session and the tab bars hear from the start, before the chat service is loaded. */
export class StartListeners {
  readonly kickedOrExpired = new Listeners();
  /** They stay registered across logins. */
  readonly conversationUpdates = new Listeners<UpdatedConversation[]>();
}

/** Those of the app's own service. */
export const startListeners = new StartListeners();
