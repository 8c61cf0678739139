import { isOfTheLine, type ChatManager, type SdkResult } from '../../platform/chat/chatSdk.types';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { imWarn } from './chatLog';
import type { ChatState } from './ChatState';
import type { ConversationPart } from './conversations';
import type { EventPart } from './events';
import type { RevokedIdsPart } from './revokedIds';
import type { StartListeners } from './startListeners';
import { codeOf, succeeds } from './succeeds';

const ALREADY_INITIALIZED = 6017;

export interface InitOptions {
  sdkAppID: number;
  logLevel?: number;
}

/** Starting the SDK, and one user's way in and out. */
export function lifecycle(
  sdk: ChatManager,
  state: ChatState,
  { kickedOrExpired, conversationUpdates }: StartListeners,
  { forgetConversations }: ConversationPart,
  events: EventPart,
  { _loadRevokedMessageIds, forgetRevokedMessageIds }: RevokedIdsPart,
) {
  let starting: Promise<boolean> | undefined;
  /** A login that still runs must not outlive the logout that was asked for after it. */
  const runInOrder = createSerialQueue();

  function become(userID: string): void {
    state.isLoggedIn = userID !== '';
    state.currentUserID = userID;
  }

  /** The conversations are another user's now, or nobody's. */
  const renewConversations = () => {
    forgetConversations();
    conversationUpdates.notify([]);
  };

  async function emitKickedOrExpired(): Promise<void> {
    become('');
    renewConversations();
    await kickedOrExpired.notifyInTurn();
  }

  async function start({ sdkAppID, logLevel = 1 }: InitOptions): Promise<boolean> {
    const result = await sdk.initSDK(Number(sdkAppID), Number(logLevel), {
      onConnectSuccess: events.handleConnect,
      onKickedOffline: () => void emitKickedOrExpired(),
      onUserSigExpired: () => void emitKickedOrExpired(),
      onConnectFailed: (code, error) => imWarn('[IMService] 连接失败:', code, error),
    });
    if (!result || (result.code && !isInitializedAlready(result))) return false;
    state.isInitialized = true;
    // An SDK that somebody else has started gets its listener with the first login.
    if (!result.code) events.setupListeners();
    await _loadRevokedMessageIds();
    return true;
  }

  return {
    _emitKickedOrExpired: emitKickedOrExpired,

    /** True when the SDK runs, now or before. Calls that overlap share one start. */
    async init(options: InitOptions): Promise<boolean> {
      if (state.isInitialized) return true;
      starting ??= start(options)
        .catch(() => false)
        .finally(() => (starting = undefined));
      return starting;
    },

    login: (userID: string, userSig: string) =>
      runInOrder(async () => {
        if (!state.isInitialized) return false;
        if (state.isLoggedIn && state.currentUserID === userID) return true;
        await state.unheard.recall(userID);
        const code = await codeOf(() => sdk.login(userID, userSig));
        state.isRefused = Boolean(code) && !isOfTheLine(code);
        if (code !== 0) return false;
        become(userID);
        events.setupListeners();
        events.setupConversationListener();
        forgetConversations();
        events.handleConnect();
        return true;
      }),

    /** True when nobody is logged in afterwards. */
    logout: () =>
      runInOrder(async () => {
        if (!state.isLoggedIn) return true;
        if (!(await succeeds(() => sdk.logout()))) return false;
        become('');
        forgetRevokedMessageIds();
        events.removeConversationListener();
        renewConversations();
        return true;
      }),

    /** The last login failed, and would again with the same signature. */
    wasRefused: () => state.isRefused,
    getLoginStatus: () => state.isLoggedIn,
    /** Whether the service answers a small question: the line may be dead without a word. */
    isReachable: () => succeeds(() => sdk.getFriendshipManager().getSelfInfo()),
    getCurrentUserID: () => state.currentUserID,
    addOnKickedOrExpiredListener: kickedOrExpired.add,
    removeOnKickedOrExpiredListener: kickedOrExpired.remove,
  };
}

function isInitializedAlready({ code, desc = '' }: SdkResult): boolean {
  return code === ALREADY_INITIALIZED || /already|已初始化|(?<!not |un)initialized/i.test(desc);
}
