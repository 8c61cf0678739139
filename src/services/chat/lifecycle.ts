import { isConnectionError, type ChatManager, type SdkResult } from '../../platform/chat/chatSdk.types';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { callSdk, trySdkCall } from './callSdk';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';
import type { EarlyListeners } from './earlyListeners';
import type { EventPart } from './events';
import type { RevokedIdsPart } from './revokedIds';

const ALREADY_INITIALIZED = 6017;

export interface InitOptions {
  sdkAppID: number;
  logLevel?: number;
}

/** Starts the SDK, and logs the user in and out. */
export function createLifecyclePart(
  sdk: ChatManager,
  state: ChatState,
  { kickedOrExpired, conversationUpdates }: EarlyListeners,
  { clearConversationCache }: ConversationPart,
  events: EventPart,
  { _loadRevokedMessageIds, clearRevokedMessageIds }: RevokedIdsPart,
) {
  let pendingStart: Promise<boolean> | undefined;
  /**
   * Runs logins and logouts one after the other. Otherwise, a login that is still running could log the user in again
   * after a logout.
   */
  const runInOrder = createSerialQueue();

  function setCurrentUser(userID: string): void {
    state.isLoggedIn = userID !== '';
    state.currentUserID = userID;
  }

  /** Call after the user was logged out, so that no screen keeps showing their conversations. */
  const resetConversations = () => {
    clearConversationCache();
    conversationUpdates.notify([]);
  };

  async function emitKickedOrExpired(): Promise<void> {
    setCurrentUser('');
    resetConversations();
    await kickedOrExpired.notifyInOrder();
  }

  async function startSdk({ sdkAppID, logLevel = 1 }: InitOptions): Promise<boolean> {
    const result = await sdk.initSDK(Number(sdkAppID), Number(logLevel), {
      onConnectSuccess: events.handleConnect,
      onKickedOffline: () => void emitKickedOrExpired(),
      onUserSigExpired: () => void emitKickedOrExpired(),
      onConnectFailed: (code, error) => imWarn('[IMService] 连接失败:', code, error),
    });
    if (!result || (result.code && !isInitializedAlready(result))) return false;
    state.isInitialized = true;
    // If other code has already started the SDK, the listeners are registered at the first login.
    if (!result.code) events.setupListeners();
    await _loadRevokedMessageIds();
    return true;
  }

  return {
    _emitKickedOrExpired: emitKickedOrExpired,

    /** Starts the SDK, unless it is already running. Returns whether it is running. Parallel calls share one start. */
    async init(options: InitOptions): Promise<boolean> {
      if (state.isInitialized) return true;
      pendingStart ??= startSdk(options)
        .catch(() => false)
        .finally(() => (pendingStart = undefined));
      return pendingStart;
    },

    login: (userID: string, userSig: string) =>
      runInOrder(async () => {
        if (!state.isInitialized) return false;
        if (state.isLoggedIn && state.currentUserID === userID) return true;
        await state.unsyncedChanges.loadFor(userID);
        const code = await callSdk(() => sdk.login(userID, userSig));
        state.isLoginRefused = Boolean(code) && !isConnectionError(code);
        if (code !== 0) return false;
        setCurrentUser(userID);
        events.setupListeners();
        events.setupConversationListener();
        clearConversationCache();
        events.handleConnect();
        return true;
      }),

    /** Returns whether the user is logged out afterwards. */
    logout: () =>
      runInOrder(async () => {
        if (!state.isLoggedIn) return true;
        if (!(await trySdkCall(() => sdk.logout()))) return false;
        setCurrentUser('');
        clearRevokedMessageIds();
        events.removeConversationListener();
        resetConversations();
        return true;
      }),

    /** Returns whether the server has refused the last login. A new attempt with the same signature would fail, too. */
    wasLoginRefused: () => state.isLoginRefused,
    getLoginStatus: () => state.isLoggedIn,
    getCurrentUserID: () => state.currentUserID,
    addOnKickedOrExpiredListener: kickedOrExpired.add,
    removeOnKickedOrExpiredListener: kickedOrExpired.remove,
  };
}

function isInitializedAlready({ code, desc = '' }: SdkResult): boolean {
  return code === ALREADY_INITIALIZED || /already|已初始化|(?<!not |un)initialized/i.test(desc);
}
