/*
 * Builds the operations around one shared session and one shared message cache. Sent and loaded
 * messages go into the same cache, and sending also uses the history operations to look for a
 * message on the server before it sends it again. When the session runs its callback, the cache is
 * emptied and each entry of `parts` is reset.
 */
import { CODE, type SdkResult } from '../chatSdk.types';
import { createConversationReporter } from './conversationReporter';
import { createConversationOperations } from './conversations';
import { createFriendOperations } from './friends';
import { createHistoryOperations } from './history';
import { MessageCache } from './MessageCache';
import { createSendingOperations } from './sending';
import { Session, type EmitChatEvent } from './Session';

/**
 * Creates all SDK operations for the vendor's cloud. Their stored data belongs to one user, and is cleared when another
 * user logs in.
 */
export function createCloudOperations(appID: number, emit: EmitChatEvent) {
  const messageCache = new MessageCache();
  // This callback reads `parts`, which is declared further down. It must not run before this
  // function has reached that line, or it throws a `ReferenceError`.
  const session = new Session(appID, emit, () => {
    messageCache.clear();
    for (const part of parts) part.reset();
  });
  // The arrow function breaks a circle: the reporter needs `conversationOperations`, which in turn
  // needs this callback. `conversationReporter` is looked up at each call, not here.
  const reportChanges = () => conversationReporter.reportChangesIfReady();
  const historyOperations = createHistoryOperations(session, messageCache, reportChanges);
  const conversationOperations = createConversationOperations(session, messageCache, reportChanges);
  const sendingOperations = createSendingOperations(session, messageCache, historyOperations);
  const friendOperations = createFriendOperations(session);
  const conversationReporter = createConversationReporter(session, messageCache, conversationOperations, emit);
  const parts = [historyOperations, sendingOperations, friendOperations, conversationReporter];

  return {
    login: (userID: string, userSig: string) => session.login(userID, userSig),
    /** Returns at once. The SDK informs the server in the background. */
    async logout(): Promise<SdkResult> {
      session.close();
      return { code: CODE.OK, desc: '' };
    },
    ...conversationOperations.operations,
    ...historyOperations,
    ...sendingOperations,
    ...friendOperations,
  };
}

export type Operations = ReturnType<typeof createCloudOperations>;
