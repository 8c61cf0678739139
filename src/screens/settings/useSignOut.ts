import { useOneAtATime } from '../../hooks/useOneAtATime';
import { tell } from '../../platform/alerts/ask';
import { errorWords } from '../../platform/errorWords';
import { log } from '../../platform/log';
import { forgetPapers } from '../../services/applications/forgetPapers';
import { forgetDrafts } from '../../services/forms/Draft';
import { startOver } from '../../services/navigation/startOver';
import { useAuth } from '../../services/session/AuthContext';

/** Ends the session and leaves nothing open but the sign-in. */
export function useSignOut() {
  const { logout } = useAuth();
  const { busy, run } = useOneAtATime();

  /** When it fails, the user stays here and reads why. */
  const signOut = (failure: { title: string; message: string }) =>
    run(async (pressed) => {
      try {
        await forgetPapers();
        await forgetDrafts();
        await logout();
        startOver();
      } catch (error) {
        log.warn('退出登录失败:', error);
        tell({ ...pressed, called: '退出登录' }, failure.title, errorWords(error, failure.message), [{ text: '确定' }]);
      }
    });

  return { signingOut: busy, signOut };
}
