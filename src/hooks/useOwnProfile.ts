import { useAuth } from '../services/session/AuthContext';
import { refreshUserProfile } from '../services/session/userProfile';
import { useAppSelector } from '../store/useAppSelector';
import { useLatest } from './useLatest';

/** The signed-in user's profile; it is asked for when nobody has done so yet. */
export function useOwnProfile() {
  const profile = useAppSelector(({ user }) => user.profile);
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const { loading } = useLatest(isLoggedIn && !profile ? String(userKey) : undefined, refreshUserProfile);
  return { profile, coming: !profile && (isLoading || loading), reload: refreshUserProfile };
}
