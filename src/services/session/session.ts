import { setSessionRestorer } from '../../api/core/sessionInvalidation';
import { IM_TOKEN_KEY, IM_UID_KEY, TOKEN_KEY, USER_INFO_KEY } from '../../api/core/sessionKeys';
import {
  canRestoreSession,
  forgetSessionTokens,
  loadCurrentToken,
  removeRejectedToken,
  saveRenewedToken,
  withSessionLock,
} from '../../api/core/sessionToken';
import { setUserSwitchCounter } from '../../platform/alerts/dialogValidity';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { store } from '../../store/store';
import { clearConsumerAccount, clearUserProfile } from '../../store/user';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { loadChatCredentials, logOutOfChat, scheduleChatLogin, type ChatCredentials } from './chatLogin';
import { isSameUser } from './isSameUser';

/** The uuid is only known after a sign-in with WeChat or Apple. */
export interface SessionUser {
  phone: string;
  uuid?: string;
}

export interface SessionState {
  isLoggedIn: boolean;
  token: string | null;
  userInfo: SessionUser | null;
  /**
   * Tells users apart, even if one of them changes their phone number. The phone stores each user's data under this
   * key. It stays the same during a session.
   */
  userKey: string | null;
  /** The signed-in user, or the last one after signing out. Open screens may still show this user's data. */
  lastUserKey: string | null;
  /** How often a different user has signed in since the app was started. The first user doesn't count. */
  userSwitchCount: number;
  /** Whether the stored session is being read. */
  isLoading: boolean;
}

const SIGNED_OUT = { isLoggedIn: false, token: null, userInfo: null, userKey: null };

let state: SessionState = { ...SIGNED_OUT, lastUserKey: null, userSwitchCount: 0, isLoading: true };
const listeners = new Set<() => void>();

export const sessionState = () => state;
setUserSwitchCounter(() => state.userSwitchCount);

export function subscribeToSession(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function changeState(changes: Partial<SessionState>): void {
  if (changes.userKey && state.userKey && changes.userKey !== state.userKey) clearUserData();
  const { lastUserKey, userSwitchCount } = state;
  const next = { ...state, ...changes };
  const isOtherUser = next.userKey !== null && lastUserKey !== null && next.userKey !== lastUserKey;
  state = {
    ...next,
    lastUserKey: next.userKey ?? lastUserKey,
    userSwitchCount: userSwitchCount + Number(isOtherUser),
  };
  if (state.isLoggedIn) lastSession.userInfo = state.userInfo;
  for (const listener of listeners) listener();
}

/**
 * Data of the last session, without its token. If a new token arrives after the server has rejected the session, the
 * session is restored from this data, because the stored copy was deleted. Empty after a sign-out.
 */
let lastSession: { userInfo?: SessionUser | null; chat?: ChatCredentials } = {};

/** Removes the profile and the balances from memory, so that the next user doesn't see them. */
function clearUserData(): void {
  store.dispatch(clearUserProfile());
  store.dispatch(clearConsumerAccount());
}

/**
 * Returns the current key if the user hasn't changed. Otherwise uses the chat account, which never changes, or the
 * phone number if the chat account is unknown.
 */
function userKeyOf(userInfo: SessionUser | null, chatAccount?: string | null): string | null {
  const isSame = userInfo && state.userInfo && isSameUser(userInfo, state.userInfo);
  return (isSame && state.userKey) || chatAccount || userInfo?.phone || null;
}

function setSignedOut(): void {
  clearUserData();
  changeState(SIGNED_OUT);
}

/** Session changes run one after another. Otherwise a slow sign-out could delete the tokens of the next sign-in. */
const runInOrder = createSerialQueue();

/** Stores a new session. Values that are left out keep their earlier value, unless another user signs in. */
export const login = (token: string, userInfo?: SessionUser, chat: ChatCredentials = {}) =>
  runInOrder(async () => {
    try {
      // The same token means the same user, even if more is known about them now, such as their phone number.
      const isSameSession = state.isLoggedIn && token === state.token;
      // After a sign-in with WeChat or Apple, only the chat account identifies the user until the profile is loaded.
      const isOtherUser = !isSameSession && chat.im_uid && chat.im_uid !== lastSession.chat?.im_uid;
      const knownUser = userInfo ?? (isOtherUser ? null : state.userInfo);
      // A token without any user data, such as after a change of the phone number, belongs to the current user.
      const userKey = (isSameSession && state.userKey) || userKeyOf(knownUser, chat.im_uid) || state.userKey;
      await withSessionLock(async () => {
        if (!isSameSession) forgetSessionTokens();
        // Delete the old token first, and store the new one last. If the app is closed in between, the next start must
        // not find one user's token with another user's data. A full phone keeps that data even after a sign-out.
        const storedUserKey = state.userKey ?? (await storage.getItem(IM_UID_KEY).catch(() => null));
        if (storedUserKey && userKey !== storedUserKey) {
          await removeTokens();
          for (const key of USER_KEYS) await storage.removeItem(key);
        }
        await saveSession(token, userInfo, chat);
        // Requests wait for this lock before they read the token. Change the state inside, so that a request of the
        // previous user notices the new user, and isn't sent in their name.
        changeState({ token, isLoggedIn: true, userKey, userInfo: knownUser });
      });
      lastSession.chat = await loadChatCredentials();
      await scheduleChatLogin(chat);
    } catch (error) {
      log.warn('保存登录信息失败:', error);
      throw error;
    }
  });

async function saveSession(token: string, userInfo?: SessionUser | null, chat: ChatCredentials = {}): Promise<void> {
  if (userInfo) await storage.setItemWithFallback(USER_INFO_KEY, JSON.stringify(userInfo));
  if (chat.im_uid) await storage.setItemWithFallback(IM_UID_KEY, chat.im_uid);
  if (chat.im_token) await secureStorage.setItemWithFallback(IM_TOKEN_KEY, chat.im_token);
  await secureStorage.setItemWithFallback(TOKEN_KEY, token);
}

/**
 * A token renewal arrived after the session had been ended. Restore the session, so that the user needn't sign in
 * again, unless somebody has signed in or out since.
 */
setSessionRestorer((token, sentToken) =>
  runInOrder(async () => {
    const { userInfo = null, chat = {} } = lastSession;
    const isRestored = await withSessionLock(async () => {
      if (await secureStorage.getItem(TOKEN_KEY)) saveRenewedToken(token, sentToken);
      else if (canRestoreSession()) {
        await saveSession(token, userInfo, chat);
        return true;
      }
      return false;
    });
    if (!isRestored) return;
    changeState({ token, isLoggedIn: true, userKey: state.lastUserKey, userInfo });
    await scheduleChatLogin(chat);
  }).catch((error: unknown) => log.warn('恢复登录信息失败:', error)),
);

const USER_KEYS = [USER_INFO_KEY, IM_UID_KEY];

/** Deletes the session token last: if the other one can't be deleted, the user stays signed in. */
async function removeTokens(): Promise<void> {
  await secureStorage.removeItem(IM_TOKEN_KEY);
  await secureStorage.removeItem(TOKEN_KEY);
}

/** Updates the data of the signed-in user, such as a new phone number. The user keeps their `userKey`. */
export const updateSessionUser = (changes: SessionUser) =>
  runInOrder(async () => {
    if (!state.isLoggedIn) return;
    const userInfo = { ...state.userInfo, ...changes };
    await storage.setItemWithFallback(USER_INFO_KEY, JSON.stringify(userInfo), { keepOldOnFailure: true });
    changeState({ userInfo, userKey: state.userKey ?? userKeyOf(userInfo) });
  });

async function endSession(mayComeBack: boolean): Promise<void> {
  // Don't wait for chat: the user would see buttons that no longer work. The next chat login waits for this logout.
  void logOutOfChat();
  try {
    await withSessionLock(async () => {
      // The session token was deleted when the server rejected it.
      if (mayComeBack) await removeRejectedToken(IM_TOKEN_KEY);
      else {
        forgetSessionTokens();
        await removeTokens();
      }
      // Without tokens, the other data does no harm. A full phone may refuse to delete it.
      for (const key of USER_KEYS) await storage.removeItem(key).catch(() => {});
    });
  } catch (error) {
    log.warn('清除登录信息失败:', error);
    throw error;
  }
  if (!mayComeBack) lastSession = {};
  setSignedOut();
}

const logSignOutError = (error: unknown) => log.warn('清除登录信息失败:', error);

/**
 * Signs the user out when the app is closed: deletes the stored session, and keeps it in memory. Errors are only logged.
 */
export const endSessionOnClose = () =>
  runInOrder(() =>
    withSessionLock(async () => {
      for (const key of [TOKEN_KEY, IM_TOKEN_KEY]) await secureStorage.removeItemOnClose(key).catch(logSignOutError);
      // Delete the user's data, too. Without it, the next start ignores a token that a full phone has kept, or that the
      // server has renewed in the meantime.
      for (const key of USER_KEYS) await storage.removeItemOnClose(key).catch(logSignOutError);
    }),
  );

export const logout = () => runInOrder(() => endSession(false));

/**
 * Ends a session that the server has rejected. A late token renewal can still restore it. Returns false if the user has
 * already signed in again.
 */
export const expireSession = () =>
  runInOrder(async () => {
    // The rejected token was deleted before this call, so another one belongs to a new session.
    if (await loadCurrentToken()) return false;
    await endSession(true);
    return true;
  });

async function logIntoChat(): Promise<void> {
  lastSession.chat = await loadChatCredentials();
  await scheduleChatLogin(lastSession.chat);
}

/** Reads the stored session, for example when the app starts, and logs into chat. */
export const checkAuth = () =>
  runInOrder(async () => {
    changeState({ isLoading: true });
    try {
      await restoreSession();
      if (state.isLoggedIn) await logIntoChat();
    } catch (error) {
      log.warn('检查登录状态失败:', error);
      setSignedOut();
    } finally {
      changeState({ isLoading: false });
    }
  });

/** Reads the stored session again, in case the phone couldn't read it before, for example because it was locked. */
export const syncAuthStateFromStorage = () =>
  runInOrder(async () => {
    const wasLoggedIn = state.isLoggedIn;
    await restoreSession().catch((error: unknown) => log.warn('同步登录状态失败:', error));
    if (state.isLoggedIn && !wasLoggedIn) await logIntoChat();
  });

async function restoreSession(): Promise<void> {
  const token = await secureStorage.getItem(TOKEN_KEY);
  if (!token) return setSignedOut();
  const userInfo = JSON.parse((await storage.getItem(USER_INFO_KEY)) || 'null') as SessionUser | null;
  const userKey = userKeyOf(userInfo, await storage.getItem(IM_UID_KEY));
  // The phone was full when the user signed in, and has stored only the token. Without a `userKey`, the next user would
  // get everything that this one writes.
  if (!userKey && !state.isLoggedIn) return setSignedOut();
  changeState({ token, userInfo, userKey, isLoggedIn: true });
}
