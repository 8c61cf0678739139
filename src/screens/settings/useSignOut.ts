import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlert } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { forgetPapers } from '../../services/applications/forgetPapers';
import { clearDrafts } from '../../services/forms/Draft';
import { resetToLogin } from '../../services/navigation/resetToLogin';
import { useAuth } from '../../services/session/AuthContext';

/** Ends the session and leaves nothing open but the sign-in. */
export function useSignOut() {
  const { logout } = useAuth();
  const { busy, run } = useOneAtATime();

  /** When it fails, the user stays here and reads why. */
  const signOut = (failure: { title: string; message: string }) =>
    run(async (origin) => {
      try {
        await forgetPapers();
        await clearDrafts();
        await logout();
        resetToLogin();
      } catch (error) {
        log.warn('退出登录失败:', error);
        showAlert({ ...origin, actionName: '退出登录' }, failure.title, errorMessageOf(error, failure.message), [
          { text: '确定' },
        ]);
      }
    });

  return { signingOut: busy, signOut };
}
