import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlert } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { clearPrivateDraftData } from '../../services/applications/clearPrivateDraftData';
import { clearFormDrafts } from '../../services/forms/Draft';
import { resetToLogin } from '../../services/navigation/resetToLogin';
import { useAuth } from '../../services/session/AuthContext';

/**
 * Signs the user out, discards unfinished forms, and opens the login screen. Unsent chat messages and applications to
 * become a merchant or agent stay on the phone.
 */
export function useSignOut() {
  const { logout } = useAuth();
  const { busy, run } = useOneAtATime();

  /** If signing out fails, shows the reason. The user then stays on this screen. */
  const signOut = (failure: { title: string; message: string }) =>
    run(async (origin) => {
      try {
        await clearPrivateDraftData();
        await clearFormDrafts();
        await logout();
        resetToLogin();
      } catch (error) {
        log.warn('退出登录失败:', error);
        showAlert({ ...origin, actionName: '退出登录' }, failure.title, getUserErrorMessage(error, failure.message), [
          { text: '确定' },
        ]);
      }
    });

  return { signingOut: busy, signOut };
}
