import {
  getAuthSessionInvalidationHandler,
  setAuthSessionInvalidationHandler,
} from '../../api/core/sessionInvalidation';
import * as sessionKeys from '../../api/core/sessionKeys';
import { setUserVerifier } from '../../api/core/shownUser';
import { nameDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { onForeground } from '../../platform/device/foreground';
import { log } from '../../platform/log';
import { onChangedInOtherTab } from '../../platform/storage/otherTabs';
import { addOnKickedOrExpiredListener, removeOnKickedOrExpiredListener } from '../chat/startUp';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import { hasAcceptedAgreement } from './agreement';
import { loadChatCredentials, scheduleChatLogin } from './chatLogin';
import {
  consumeUnreportedUserChange,
  expireSession,
  logout,
  sessionState,
  syncAuthStateFromStorage,
  verifyShownUser,
} from './session';

/** These functions react to events that end or change the session. Each returns a function that stops it. */

/** When the server rejects the session, ends it and opens the sign-in screen. */
export function endSessionOnRejection(): () => void {
  const replaced = getAuthSessionInvalidationHandler();
  const handler = () => void endSessionAndOpenLogin();
  setAuthSessionInvalidationHandler(handler);
  return () => {
    if (getAuthSessionInvalidationHandler() === handler) setAuthSessionInvalidationHandler(replaced);
  };
}

const NAVIGATION_RETRY_MS = 220;

async function endSessionAndOpenLogin(): Promise<void> {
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

/**
 * The dialog origin of messages about the session, which don't follow from a button press. They need no name, because
 * the user can't confuse them with other messages.
 */
const SESSION_ORIGIN = nameDialogOrigin('', 'session');

/**
 * Ends the session when the same account logs into chat on another phone, or when the chat signature has expired. The
 * user stays on the same screen.
 */
export function endSessionOnChatKick(): () => void {
  const endKickedSession = async () => {
    // The session may have ended already, for example because the server has rejected it.
    if (!sessionState().isLoggedIn) return;
    await logout();
    showAlert(SESSION_ORIGIN, '登录已失效', '您的账号已在其他设备登录或登录已过期，请重新登录。', [{ text: '确定' }]);
  };
  addOnKickedOrExpiredListener(endKickedSession);
  return () => removeOnKickedOrExpiredListener(endKickedSession);
}

/** Other browser tabs store a session in several steps. After this pause, it is complete. */
const STORAGE_SETTLE_MS = 100;

/**
 * When another browser tab signs out or signs in another user, this tab follows. The user is told about a new account,
 * because everything is sent in its name from now on.
 */
export function syncSessionAcrossTabs(): () => void {
  const syncSession = async () => {
    await syncAuthStateFromStorage();
    // Skip the message if a request has noticed the change first, because the user was told then.
    if (consumeUnreportedUserChange()) showAlert(SESSION_ORIGIN, '提示', '登录账号已变更，页面已切换到新账号');
  };
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stops = [
    onForeground(() => void syncSession()),
    onChangedInOtherTab(Object.values(sessionKeys), () => {
      clearTimeout(timer);
      timer = setTimeout(() => void syncSession(), STORAGE_SETTLE_MS);
    }),
    () => clearTimeout(timer),
  ];
  return () => stops.forEach((stop) => stop());
}

/**
 * Lets requests check that the signed-in user is still the one whose data the screens show. Another browser tab may
 * have signed in somebody else.
 */
export const registerUserVerifier = () =>
  setUserVerifier({
    verifyShownUser,
    userSwitchCount: () => sessionState().userSwitchCount,
    // Show the message here, not on the screen where the user pressed the button: that screen now switches to the other
    // account, which closes its dialogs.
    showNotSent: () => {
      consumeUnreportedUserChange();
      showAlert(SESSION_ORIGIN, '提示', '登录账号已变更，本次操作未提交，请核对后重试');
    },
  });

const AGREEMENT_POLL_MS = 500;

/**
 * Logs into chat as soon as the user accepts the agreement. Without this, a user who was already signed in would have
 * no chat until the next start of the app.
 */
export function startChatAfterAgreement(): () => void {
  const poll = setInterval(async () => {
    if (!(await hasAcceptedAgreement())) return;
    clearInterval(poll);
    if (sessionState().isLoggedIn) await scheduleChatLogin(await loadChatCredentials());
  }, AGREEMENT_POLL_MS);
  return () => clearInterval(poll);
}
