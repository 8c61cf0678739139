import { IM_TOKEN_KEY, IM_UID_KEY } from '../../api/core/sessionKeys';
import { loadCurrentToken } from '../../api/core/sessionToken';
import { onForeground } from '../../platform/device/foreground';
import { onNetworkReconnect } from '../../platform/device/network';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { IM_CONFIG } from './config';
import type { Conversation } from './conversations';
import { earlyListeners } from './earlyListeners';
import { getUserSig } from './getUserSig';
import type { IMService } from './IMService';

/**
 * Chat functions for the start of the app, the session and the tab bars. This file stays small, because the chat
 * service itself is loaded only when chat starts. Screens use `imService`.
 */

let imService: IMService | undefined;
let isWatching = false;

/**
 * Pause before the next login attempt, doubled after each failure. If there is no signature, or the server has refused
 * it, the pause can become longer, because the next attempt will probably fail, too.
 */
const MIN_RETRY_PAUSE_MS = 1_000;
const MAX_RETRY_PAUSE_MS = 10_000;
const MAX_REFUSED_PAUSE_MS = 5 * 60_000;
let retryPauseMs = MIN_RETRY_PAUSE_MS;
let retryTimer: ReturnType<typeof setTimeout> | undefined;

const loadService = async () => (imService ??= (await import('./startedService')).imService);

/**
 * Runs logins and logouts one after the other. Otherwise, a login that is still running could log the user in again
 * after a logout.
 */
const runInOrder = createSerialQueue();

const logAndReturnFalse = (error: unknown) => {
  log.warn('[IM] 操作失败:', error);
  return false;
};

const { kickedOrExpired, conversationUpdates } = earlyListeners;
export const { add: addOnKickedOrExpiredListener, remove: removeOnKickedOrExpiredListener } = kickedOrExpired;
export const { add: addConversationUpdateListener, remove: removeConversationUpdateListener } = conversationUpdates;

export const getLoginStatus = (): boolean => imService?.getLoginStatus() ?? false;
/** Returns an empty list until the chat service is loaded, and after a failure. */
export const getConversationList = async (): Promise<Conversation[]> => imService?.getConversationList() ?? [];

/** Starts the SDK without logging the user in. Returns whether the SDK is running. */
export const initSDKOnly = (): Promise<boolean> => startSdk().catch(logAndReturnFalse);

async function startSdk(sdkAppID?: number): Promise<boolean> {
  const service = await loadService();
  return service.init({ sdkAppID: sdkAppID ?? IM_CONFIG.SDK_APP_ID, logLevel: IM_CONFIG.LOG_LEVEL.INFO });
}

export interface ChatLogin {
  userID: string;
  /** Loaded from the server if missing. */
  userSig?: string;
  sdkAppID?: number;
}

/** Logs the user into chat. Returns whether `userID` is logged in afterwards. */
export const initIM = (login: ChatLogin): Promise<boolean> =>
  runInOrder(() => logInOrRetryLater(login)).catch(logAndReturnFalse);

async function logInOrRetryLater(login: ChatLogin): Promise<boolean> {
  logInOnReturn();
  clearTimeout(retryTimer);
  const isIn = await tryToLogIn(login).catch(logAndReturnFalse);
  if (isIn) retryPauseMs = MIN_RETRY_PAUSE_MS;
  else {
    retryTimer = setTimeout(() => void checkAndLoginIM(), retryPauseMs);
    const isRefused = !login.userSig || imService?.wasLoginRefused();
    retryPauseMs = Math.min(isRefused ? MAX_REFUSED_PAUSE_MS : MAX_RETRY_PAUSE_MS, retryPauseMs * 2);
  }
  return isIn;
}

async function tryToLogIn({ userID, userSig, sdkAppID }: ChatLogin): Promise<boolean> {
  const service = await loadService();
  const signature = userSig || (await fetchSignature(userID));
  if (!signature) return false;

  const isUserLoggedIn = () => service.getLoginStatus() && service.getCurrentUserID() === userID;
  if (isUserLoggedIn()) return true;
  if (service.getLoginStatus() && !(await service.logout())) return false;
  if (!(await startSdk(sdkAppID))) return false;
  log.info('[IM] SDK 已就绪');
  if (await service.login(userID, signature)) return isUserLoggedIn();
  if (!userSig || !service.wasLoginRefused()) return false;

  // The stored signature may have expired. Load a new one and try again.
  const fresh = await fetchSignature(userID);
  if (!fresh) return false;
  if (await service.login(userID, fresh)) return isUserLoggedIn();
  if (service.wasLoginRefused()) retryPauseMs = MAX_REFUSED_PAUSE_MS;
  return false;
}

/** From now on, repeats a failed login when the app returns to the foreground or the network is back. */
function logInOnReturn(): void {
  if (isWatching) return;
  isWatching = true;
  for (const onReturn of [onForeground, onNetworkReconnect]) onReturn(() => void checkAndLoginIM());
}

/** Loads a new signature, and stores it for the next login unless the user has signed out in the meantime. */
async function fetchSignature(userID: string): Promise<string> {
  log.info('未提供 UserSig，尝试从后端获取...');
  const signature = await getUserSig(userID);
  if (!signature) return '';
  log.info('✅ UserSig 获取成功');
  if ((await storage.getItem(IM_UID_KEY)) === userID) await secureStorage.setItemWithFallback(IM_TOKEN_KEY, signature);
  return signature;
}

/** Returns whether the user is logged out of chat afterwards. */
export const logoutIM = (): Promise<boolean> =>
  runInOrder(async () => {
    clearTimeout(retryTimer);
    retryPauseMs = MIN_RETRY_PAUSE_MS;
    return imService?.logout() ?? true;
  }).catch(logAndReturnFalse);

const BUSINESS_UID_KEY = '@buz:im_uid';
const BUSINESS_TOKEN_KEY = '@buz:im_token';

/**
 * Logs into chat with the stored credentials, unless the user is already logged in. Returns whether the user is logged
 * in afterwards.
 */
export const checkAndLoginIM = (): Promise<boolean> => runInOrder(logInWithStoredLogin).catch(logAndReturnFalse);

async function logInWithStoredLogin(): Promise<boolean> {
  const login =
    (await loadStoredLogin(IM_UID_KEY, IM_TOKEN_KEY)) ?? (await loadStoredLogin(BUSINESS_UID_KEY, BUSINESS_TOKEN_KEY));
  // If the logout of the previous user has failed, that user is still logged into chat.
  if (getLoginStatus() && (!login || imService?.getCurrentUserID() === login.userID)) return true;
  return login ? logInOrRetryLater(login) : false;
}

async function loadStoredLogin(uidKey: string, tokenKey: string): Promise<ChatLogin | undefined> {
  const userID = await storage.getItem(uidKey);
  const userSig = (await secureStorage.getItem(tokenKey)) || undefined;
  // Without a session, the server creates no new signature.
  return userID && (userSig || (await loadCurrentToken())) ? { userID, userSig } : undefined;
}
