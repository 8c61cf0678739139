import {
  getAuthSessionInvalidationHandler,
  setAuthSessionInvalidationHandler,
} from '../../api/core/sessionInvalidation';
import { log } from '../../platform/log';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import { logout } from './session';

const NAVIGATION_RETRY_MS = 220;

/**
 * Ends the session and asks the user to sign in again when the server rejects it, until the returned function is
 * called. Whoever listened before then listens again.
 */
export function watchForRejectedSession(): () => void {
  const replaced = getAuthSessionInvalidationHandler();
  const handler = () => void endRejectedSession();
  setAuthSessionInvalidationHandler(handler);
  return () => {
    if (getAuthSessionInvalidationHandler() === handler) setAuthSessionInvalidationHandler(replaced);
  };
}

async function endRejectedSession(): Promise<void> {
  await logout().catch(() => {});
  if (!openLogin()) setTimeout(openLogin, NAVIGATION_RETRY_MS);
}

function openLogin(): boolean {
  if (!rootNavigationRef.isReady()) return false;
  try {
    rootNavigationRef.navigate('Login');
  } catch (error) {
    log.warn('[Auth] 401 后跳转登录失败:', error);
  }
  return true;
}
