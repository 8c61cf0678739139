import type { UserProfile } from '../../../api/account/profile';
import { useScreenData } from '../../../hooks/useScreenData';
import { calculateSecurityLevel } from '../../../services/account/securityLevel';
import { useAuth } from '../../../services/session/AuthContext';
import { refreshUserProfile } from '../../../services/session/userProfile';
import { store } from '../../../store/store';
import { useAppSelector } from '../../../store/useAppSelector';
import { updateUserProfile } from '../../../store/user';

/**
 * Loads how the user's account is protected. Changes also appear on other screens, because the profile is in the store.
 */
export function useSecurityStatus() {
  const { userInfo } = useAuth();
  const { failure, isSignedOut, reload } = useScreenData(refreshUserProfile, { whenEmpty: 'failed' });
  const profile = useAppSelector(({ user }) => user.profile);
  const phone = profile?.phone || userInfo?.phone || '';
  const account = { ...profile, phone };

  return {
    ...account,
    isSignedOut,
    /** Whether the profile has loaded. Before that, a missing value doesn't mean that the user hasn't set it. */
    isKnown: profile !== null,
    failure: profile ? undefined : failure,
    reload,
    securityLevel: calculateSecurityLevel(account),
    update: (changes: Partial<UserProfile>) => {
      store.dispatch(updateUserProfile(changes));
      if (!profile) void reload();
    },
  };
}

export type SecurityStatus = ReturnType<typeof useSecurityStatus>;
