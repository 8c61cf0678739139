/*
 * Reads the profile from the store and gives `useLatestResult` a key only while somebody is signed
 * in and no profile is stored.
 */
import { useAuth } from '../services/session/AuthContext';
import { refreshUserProfile } from '../services/session/userProfile';
import { useAppSelector } from '../store/useAppSelector';
import { useLatestResult } from './useLatestResult';

/** Returns the signed-in user's profile, and loads it if that hasn't happened yet. */
export function useOwnProfile() {
  const profile = useAppSelector(({ user }) => user.profile);
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const { isLoading: isProfileLoading } = useLatestResult(
    isLoggedIn && !profile ? String(userKey) : undefined,
    refreshUserProfile,
  );
  // A stored profile keeps `isLoading` false, so `reload` doesn't bring the loading state back.
  return { profile, isLoading: !profile && (isLoading || isProfileLoading), reload: refreshUserProfile };
}
