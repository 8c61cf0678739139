import type { UserProfile } from '../api/account/profile';
import { useAuth } from '../services/session/AuthContext';
import { refreshUserProfile } from '../services/session/userProfile';
import { useAppSelector } from '../store/useAppSelector';
import { useLatest } from './useLatest';

/** The signed-in user's profile; it is asked for when nobody has done so yet. */
export function useOwnProfile(): { profile: UserProfile | null; reload: () => Promise<unknown> } {
  const profile = useAppSelector(({ user }) => user.profile);
  const { isLoggedIn, personKey } = useAuth();
  useLatest(isLoggedIn && !profile ? String(personKey) : undefined, refreshUserProfile);
  return { profile, reload: refreshUserProfile };
}
