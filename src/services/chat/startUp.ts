import { IM_TOKEN_KEY, IM_UID_KEY } from '../../api/core/sessionKeys';
import { isForShownUser } from '../../api/core/shownUser';
import { onForeground } from '../../platform/device/foreground';
import { onNetworkBack } from '../../platform/device/network';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { IM_CONFIG } from './config';
import type { Conversation } from './conversations';
import { getUserSig } from './getUserSig';
import type { IMService } from './IMService';
import { startListeners } from './startListeners';

/**
 * What the start of the app, the session and the tab bars use of chat. It stays small: the service itself is loaded
 * when chat first starts. Screens use `imService`.
 */

let imService: IMService | undefined;
let isWatching = false;

/** Doubled after each login that failed: the network may be back any moment, a refused signature stays refused. */
const FIRST_PAUSE_MS = 1_000;
const LONGEST_PAUSE_MS = 10_000;
const REFUSED_PAUSE_MS = 5 * 60_000;
let pauseMs = FIRST_PAUSE_MS;
let retry: ReturnType<typeof setTimeout> | undefined;

const load = async () => (imService ??= (await import('./startedService')).imService);

/** A logout that is asked for during a login comes after it, and so ends it. */
const runInOrder = createSerialQueue();
let logouts = 0;

const orFalse = (error: unknown) => {
  log.warn('[IM] 操作失败:', error);
  return false;
};

const { kickedOrExpired, conversationUpdates } = startListeners;
export const { add: addOnKickedOrExpiredListener, remove: removeOnKickedOrExpiredListener } = kickedOrExpired;
export const { add: addConversationUpdateListener, remove: removeConversationUpdateListener } = conversationUpdates;

export const getLoginStatus = (): boolean => imService?.getLoginStatus() ?? false;
export const getConversationList = async (): Promise<Conversation[]> => imService?.getConversationList() ?? [];

/** Starts the SDK without logging anybody in. */
export const initSDKOnly = (): Promise<boolean> => start().catch(orFalse);

async function start(sdkAppID?: number): Promise<boolean> {
  const service = await load();
  return service.init({ sdkAppID: sdkAppID ?? IM_CONFIG.SDK_APP_ID, logLevel: IM_CONFIG.LOG_LEVEL.INFO });
}

export interface ChatLogin {
  userID: string;
  /** Fetched from the platform when missing. */
  userSig?: string;
  sdkAppID?: number;
}

/** True when chat is logged in as `userID` afterwards. */
export const initIM = (login: ChatLogin): Promise<boolean> => runInOrder(() => logIn(login)).catch(orFalse);

async function logIn(login: ChatLogin): Promise<boolean> {
  watchForReturn();
  clearTimeout(retry);
  const isIn = await tryToLogIn(login).catch(orFalse);
  if (isIn) pauseMs = FIRST_PAUSE_MS;
  else {
    retry = setTimeout(() => void checkAndLoginIM(), pauseMs);
    pauseMs = Math.min(imService?.wasRefused() ? REFUSED_PAUSE_MS : LONGEST_PAUSE_MS, pauseMs * 2);
  }
  return isIn;
}

async function tryToLogIn({ userID, userSig, sdkAppID }: ChatLogin): Promise<boolean> {
  const service = await load();
  const signature = userSig || (await fetchSignature(userID));
  if (!signature) return false;

  const isThere = () => service.getLoginStatus() && service.getCurrentUserID() === userID;
  if (isThere()) return true;
  if (service.getLoginStatus() && !(await service.logout())) return false;
  if (!(await start(sdkAppID))) return false;
  log.info('[IM] SDK 已就绪');
  if (await service.login(userID, signature)) return isThere();
  if (!userSig || !service.wasRefused()) return false;

  // The stored signature may have expired, which no further try with it would mend.
  const fresh = await fetchSignature(userID);
  if (!fresh) return false;
  if ((await storage.getItem(IM_UID_KEY)) === userID) await secureStorage.setItem(IM_TOKEN_KEY, fresh);
  if (await service.login(userID, fresh)) return isThere();
  if (service.wasRefused()) pauseMs = REFUSED_PAUSE_MS;
  return false;
}

/** A login that failed for want of a network is made up for: after a while, and when the user or the network comes back. */
function watchForReturn(): void {
  if (isWatching) return;
  isWatching = true;
  for (const onReturn of [onForeground, onNetworkBack]) onReturn(() => void checkAndLoginIM());
}

async function fetchSignature(userID: string): Promise<string> {
  log.info('未提供 UserSig，尝试从后端获取...');
  const signature = await getUserSig(userID);
  if (signature) log.info('✅ UserSig 获取成功');
  return signature;
}

/** True when nobody is logged into chat afterwards. */
export function logoutIM(): Promise<boolean> {
  logouts += 1;
  return runInOrder(async () => {
    clearTimeout(retry);
    pauseMs = FIRST_PAUSE_MS;
    return imService?.logout() ?? true;
  }).catch(orFalse);
}

const BUSINESS_UID_KEY = '@buz:im_uid';
const BUSINESS_TOKEN_KEY = '@buz:im_token';

/**
 * Logs into chat with the stored credentials unless that is done. Where another window has stored those of somebody else,
 * the screens turn to that person first, and then ask for themselves.
 */
export async function checkAndLoginIM(): Promise<boolean> {
  const logoutsBefore = logouts;
  try {
    // Outside of its turn: the question may itself end chat, which takes a turn. Whoever has signed out stays out.
    if (!(await isForShownUser()) || logouts !== logoutsBefore) return false;
    return await runInOrder(logInAsStored);
  } catch (error) {
    return orFalse(error);
  }
}

async function logInAsStored(): Promise<boolean> {
  const login =
    (await storedLogin(IM_UID_KEY, IM_TOKEN_KEY)) ?? (await storedLogin(BUSINESS_UID_KEY, BUSINESS_TOKEN_KEY));
  if (getLoginStatus() && (!login || imService?.getCurrentUserID() === login.userID)) return true;
  return login ? logIn(login) : false;
}

async function storedLogin(uidKey: string, tokenKey: string): Promise<ChatLogin | undefined> {
  const userID = await storage.getItem(uidKey);
  const userSig = await secureStorage.getItem(tokenKey);
  return userID && userSig ? { userID, userSig } : undefined;
}
