import {
  getAuthSessionInvalidationHandler,
  setAuthSessionInvalidationHandler,
} from '../../api/core/sessionInvalidation';
import * as sessionKeys from '../../api/core/sessionKeys';
import { setShownUserWatcher } from '../../api/core/shownUser';
import { nameDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { onForeground } from '../../platform/device/foreground';
import { log } from '../../platform/log';
import { onStoredElsewhere } from '../../platform/storage/otherWindows';
import { addOnKickedOrExpiredListener, removeOnKickedOrExpiredListener } from '../chat/startUp';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import { hasAgreed } from './agreement';
import { requestChatLogin, storedChatCredentials } from './chatLogin';
import {
  consumeUnreportedUserChange,
  expireSession,
  isShownUserStored,
  logout,
  sessionState,
  syncAuthStateFromStorage,
} from './session';

/** What can happen to a session from outside. Each function watches until the one that it returns is called. */

/** The server rejects the session: it ends, and the user is asked to sign in again. */
export function watchForRejection(): () => void {
  const replaced = getAuthSessionInvalidationHandler();
  const handler = () => void endRejectedSession();
  setAuthSessionInvalidationHandler(handler);
  return () => {
    if (getAuthSessionInvalidationHandler() === handler) setAuthSessionInvalidationHandler(replaced);
  };
}

const NAVIGATION_RETRY_MS = 220;

async function endRejectedSession(): Promise<void> {
  await expireSession().catch(() => {});
  if (!openLogin()) setTimeout(openLogin, NAVIGATION_RETRY_MS);
}

function openLogin(): boolean {
  if (!rootNavigationRef.isReady()) return false;
  try {
    openRoute('Login', { again: true });
  } catch (error) {
    log.warn('[Auth] 401 后跳转登录失败:', error);
  }
  return true;
}

/** Nobody has begun it, and nobody takes it for anything else. */
const SESSION = nameDialogOrigin('', 'session');

/** The same account chats on another phone, or its signature has expired: the session ends where the user is. */
export function watchForKick(): () => void {
  const endKickedSession = async () => {
    // Another part of the app may have heard of it first.
    if (!sessionState().isLoggedIn) return;
    await logout();
    showAlert(SESSION, '登录已失效', '您的账号已在其他设备登录或登录已过期，请重新登录。', [{ text: '确定' }]);
  };
  addOnKickedOrExpiredListener(endKickedSession);
  return () => removeOnKickedOrExpiredListener(endKickedSession);
}

/** Another window stores a session entry by entry. After this, it is whole. */
const ENTRIES_PAUSE_MS = 100;

/**
 * Another window of the browser may have signed out, or signed somebody else in, also while this one stays in sight. Who
 * looks at it has to know: all that they write from now on leaves in the other name.
 */
export function watchForOtherWindows(): () => void {
  const catchUp = async () => {
    await syncAuthStateFromStorage();
    // A call may have noticed it first.
    if (consumeUnreportedUserChange()) showAlert(SESSION, '提示', '登录账号已变更，页面已切换到新账号');
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stops = [
    onForeground(() => void catchUp()),
    onStoredElsewhere(Object.values(sessionKeys), () => {
      clearTimeout(timer);
      timer = setTimeout(() => void catchUp(), ENTRIES_PAUSE_MS);
    }),
    () => clearTimeout(timer),
  ];
  return () => stops.forEach((stop) => stop());
}

/** What is pressed before this window knows of the other person is not sent for them. */
export const watchForStrangers = () =>
  setShownUserWatcher({
    isShownUser: isShownUserStored,
    userSwitchCount: () => sessionState().userSwitchCount,
    // The page on which it was pressed turns to the other person now, and its own words would go with it.
    showNotSent: () => {
      consumeUnreportedUserChange();
      showAlert(SESSION, '提示', '登录账号已变更，本次操作未提交，请核对后重试');
    },
  });

const AGREEMENT_POLL_MS = 500;

/** A stored session may wait behind the agreement: once that is given, chat starts without a restart. */
export function watchForAgreement(): () => void {
  const poll = setInterval(async () => {
    if (!(await hasAgreed())) return;
    clearInterval(poll);
    if (sessionState().isLoggedIn) await requestChatLogin(await storedChatCredentials());
  }, AGREEMENT_POLL_MS);
  return () => clearInterval(poll);
}
