import {
  getAuthSessionInvalidationHandler,
  setAuthSessionInvalidationHandler,
} from '../../api/core/sessionInvalidation';
import { nameDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { addOnKickedOrExpiredListener, removeOnKickedOrExpiredListener } from '../chat/startUp';
import { openRoute, returnToLogin } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import { hasAcceptedAgreement } from './agreement';
import { loadChatCredentials, scheduleChatLogin } from './chatLogin';
import { expireSession, logout, sessionState } from './session';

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
  const wasLoggedIn = sessionState().isLoggedIn;
  if (!(await expireSession().catch(() => true))) return;
  if (!openLogin(wasLoggedIn)) setTimeout(() => openLogin(wasLoggedIn), NAVIGATION_RETRY_MS);
}

function openLogin(wasLoggedIn: boolean): boolean {
  if (!rootNavigationRef.isReady()) return false;
  try {
    if (wasLoggedIn) openRoute('Login', { again: true });
    else returnToLogin();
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
