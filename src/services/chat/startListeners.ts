import { Listeners } from './Listeners';
import type { SdkConversation } from '../../platform/chatSdk.types';

/**
 * The two events that the session and the tab bars hear from the start, before the chat service is loaded. They stay
 * registered across logins.
 */
export const kickedOrExpired = new Listeners();
export const conversationUpdates = new Listeners<SdkConversation[]>();
