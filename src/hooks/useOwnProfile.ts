import type { UserProfile } from '../api/account/profile';
import { apiService } from '../api/ApiService';
import { useAuth } from '../services/session/AuthContext';
import { store, useAppSelector } from '../store/store';
import { setUserProfile } from '../store/user';
import { useLatest } from './useLatest';

/** The signed-in user's profile; it is asked for when nobody has done so yet. */
export function useOwnProfile(): { profile: UserProfile | null; reload: () => Promise<void> } {
  const profile = useAppSelector(({ user }) => user.profile);
  const { isLoggedIn, userInfo } = useAuth();
  const { run: reload } = useLatest(isLoggedIn && !profile ? String(userInfo?.phone) : undefined, async (isCurrent) => {
    const { success, data } = await apiService.getUserProfile();
    if (isCurrent() && success && data) store.dispatch(setUserProfile(data));
  });
  return { profile, reload: () => reload() };
}
