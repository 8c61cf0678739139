import { setSessionTakeBack } from '../../api/core/sessionInvalidation';
import { HAD_TOKENS_KEY, IM_TOKEN_KEY, IM_UID_KEY, TOKEN_KEY, USER_INFO_KEY } from '../../api/core/sessionKeys';
import { changeStoredSession, renewToken } from '../../api/core/sessionToken';
import { setUserSwitchCounter } from '../../platform/alerts/dialogValidity';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { store } from '../../store/store';
import { clearConsumerAccount, clearUserProfile } from '../../store/user';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import { endChat, requestChatLogin, storedChatCredentials, type ChatCredentials } from './chatLogin';
import { isSameUser } from './isSameUser';

/** Who signed in. The uuid is only known after a sign-in with WeChat or Apple. */
export interface SessionUser {
  phone: string;
  uuid?: string;
}

export interface SessionState {
  isLoggedIn: boolean;
  token: string | null;
  userInfo: SessionUser | null;
  /**
   * Tells people apart, also when somebody changes their number: all that belongs to one of them is kept under it. It
   * stays the same for the whole session.
   */
  userKey: string | null;
  /** Whose things the open screens may still show: whoever is signed in, or was last. */
  lastUserKey: string | null;
  /** How often another person took the place of the last one. */
  userSwitchCount: number;
  /** The stored session is being read. */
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

function change(changes: Partial<SessionState>): void {
  if (changes.userKey && state.userKey && changes.userKey !== state.userKey) clearUserData();
  const { lastUserKey, userSwitchCount } = state;
  const next = { ...state, ...changes };
  const isStranger = next.userKey !== null && lastUserKey !== null && next.userKey !== lastUserKey;
  state = {
    ...next,
    lastUserKey: next.userKey ?? lastUserKey,
    userSwitchCount: userSwitchCount + Number(isStranger),
  };
  if (state.isLoggedIn) last.userInfo = state.userInfo;
  for (const listener of listeners) listener();
}

/** What a session that comes back consists of besides its token. Another window may have cleared what was stored. */
let last: { userInfo?: SessionUser | null; chat?: ChatCredentials } = {};

/** Nothing of the last user may be left for the next one. */
function clearUserData(): void {
  store.dispatch(clearUserProfile());
  store.dispatch(clearConsumerAccount());
}

/** The chat account is the one thing that every person has and keeps; a few ways of signing in don't tell it. */
function keyOf(userInfo: SessionUser | null, chatAccount?: string | null): string | null {
  const isSame = userInfo && state.userInfo && isSameUser(userInfo, state.userInfo);
  return (isSame && state.userKey) || chatAccount || userInfo?.phone || null;
}

function becomeSignedOut(): void {
  clearUserData();
  change(SIGNED_OUT);
}

/** A slow sign-out must not take the keys of a sign-in that came after it. */
const runInOrder = createSerialQueue();

/** Stores a new session. What is left out keeps its earlier value. */
export const login = (token: string, userInfo?: SessionUser, chat: ChatCredentials = {}) =>
  runInOrder(async () => {
    try {
      // What becomes known of somebody later, such as their number, makes nobody else of them.
      const isSameSession = state.isLoggedIn && token === state.token;
      // Who signs in through another app is known by their chat account alone, until their profile comes.
      const isOther = !isSameSession && chat.im_uid && chat.im_uid !== last.chat?.im_uid;
      const known = userInfo ?? (isOther ? null : state.userInfo);
      // A token that names nobody, as after a change of the number, is for whoever is there.
      const userKey = (isSameSession && state.userKey) || keyOf(known, chat.im_uid) || state.userKey;
      await changeStoredSession(async () => {
        // From now on, no renewal brings a former one back.
        if (!isSameSession) await storage.removeItem(HAD_TOKENS_KEY);
        // Other windows take the session up once its token is there: that leaves first, and comes last.
        if (state.userKey && userKey !== state.userKey) {
          await secureStorage.removeItem(TOKEN_KEY);
          await storage.removeItem(USER_INFO_KEY);
          await forgetChatAccount();
        }
        await keep(token, userInfo, chat);
      });
      change({ token, isLoggedIn: true, userKey, userInfo: known });
      last.chat = await storedChatCredentials();
      await requestChatLogin(chat);
    } catch (error) {
      log.warn('保存登录信息失败:', error);
      throw error;
    }
  });

async function keep(token: string, userInfo?: SessionUser | null, chat: ChatCredentials = {}): Promise<void> {
  if (userInfo) await storage.holdItem(USER_INFO_KEY, JSON.stringify(userInfo));
  if (chat.im_uid) await storage.holdItem(IM_UID_KEY, chat.im_uid);
  if (chat.im_token) await secureStorage.holdItem(IM_TOKEN_KEY, chat.im_token);
  await secureStorage.holdItem(TOKEN_KEY, token);
}

/** Its renewal was slow, and people have been asked to sign in: they needn't, unless somebody has done so, or signed out. */
setSessionTakeBack((token, sentToken) =>
  runInOrder(async () => {
    const { userInfo = null, chat = {} } = last;
    const isBack = await changeStoredSession(async () => {
      if (await secureStorage.getItem(TOKEN_KEY)) renewToken(token, sentToken);
      else if (await storage.getItem(HAD_TOKENS_KEY)) {
        await keep(token, userInfo, chat);
        return true;
      }
      return false;
    });
    if (!isBack) return;
    change({ token, isLoggedIn: true, userKey: state.lastUserKey, userInfo });
    await requestChatLogin(chat);
  }).catch((error: unknown) => log.warn('恢复登录信息失败:', error)),
);

async function forgetChatAccount(): Promise<void> {
  await storage.removeItem(IM_UID_KEY);
  await secureStorage.removeItem(IM_TOKEN_KEY);
}

/** What becomes known of the signed-in user later, or has changed, makes nobody else of them. */
export const changeUser = (known: SessionUser) =>
  runInOrder(async () => {
    if (!state.isLoggedIn) return;
    const userInfo = { ...state.userInfo, ...known };
    await storage.holdItem(USER_INFO_KEY, JSON.stringify(userInfo));
    change({ userInfo, userKey: state.userKey ?? keyOf(userInfo) });
  });

const end = (mayComeBack: boolean) =>
  runInOrder(async () => {
    // Nobody waits for it, with buttons that do nothing any more. Whoever signs in next enters chat after it.
    void endChat();
    try {
      await changeStoredSession(async () => {
        if (!mayComeBack) await storage.removeItem(HAD_TOKENS_KEY);
        await secureStorage.removeItem(TOKEN_KEY);
        await storage.removeItem(USER_INFO_KEY);
        await forgetChatAccount();
      });
    } catch (error) {
      log.warn('清除登录信息失败:', error);
      throw error;
    }
    if (!mayComeBack) last = {};
    becomeSignedOut();
  });

export const logout = () => end(false);

/** The platform has refused the session, whose renewal may still come. */
export const expireSession = () => end(true);

async function enterChat(): Promise<void> {
  last.chat = await storedChatCredentials();
  await requestChatLogin(last.chat);
}

/** Takes up the stored session, as at the start of the app. */
export const checkAuth = () =>
  runInOrder(async () => {
    change({ isLoading: true });
    try {
      await restore();
      if (state.isLoggedIn) await enterChat();
    } catch (error) {
      log.warn('检查登录状态失败:', error);
      becomeSignedOut();
    } finally {
      change({ isLoading: false });
    }
  });

/** Another window has signed somebody else in, and people have not been told yet. */
let isUserChangeUnreported = false;

/** Whether people are yet to be told of such a change: whoever asks does so. */
export function consumeUnreportedUserChange(): boolean {
  const wasUntold = isUserChangeUnreported;
  isUserChangeUnreported = false;
  return wasUntold;
}

/** Catches up with a session that was stored past this module, by another tab of the browser for instance. */
export const syncAuthStateFromStorage = () =>
  runInOrder(async () => {
    const before = state;
    await restore().catch((error: unknown) => log.warn('同步登录状态失败:', error));
    if (before.userSwitchCount !== state.userSwitchCount) isUserChangeUnreported = true;
    if (before.isLoggedIn && before.userKey !== state.userKey) await endChat();
    // Chat does nothing when its user is still the same.
    if (state.isLoggedIn && before.token !== state.token) await enterChat();
  });

/** Whether the stored session is that of whom the screens show. Otherwise these change to the other person. */
export async function isShownUserStored(): Promise<boolean> {
  const { userKey, isLoading } = state;
  if ((await loadStoredUser()).userKey === userKey) return true;
  // A sign-in may also be half-way here: its turn ends first.
  await syncAuthStateFromStorage();
  // Until the stored session has been read, the screens show nobody.
  return state.userKey === userKey || (isLoading && userKey === null);
}

async function loadStoredUser(): Promise<Pick<SessionState, 'userInfo' | 'userKey'>> {
  const userInfo = JSON.parse((await storage.getItem(USER_INFO_KEY)) || 'null') as SessionUser | null;
  return { userInfo, userKey: keyOf(userInfo, await storage.getItem(IM_UID_KEY)) };
}

async function restore(): Promise<void> {
  const token = await secureStorage.getItem(TOKEN_KEY);
  if (!token) return becomeSignedOut();
  change({ token, ...(await loadStoredUser()), isLoggedIn: true });
}
