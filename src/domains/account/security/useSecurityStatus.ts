import type { UserProfile } from '../../../api/account/profile';
import { useScreenData } from '../../../hooks/useScreenData';
import { calculateSecurityLevel } from '../../../services/account/securityLevel';
import { useAuth } from '../../../services/session/AuthContext';
import { refreshUserProfile } from '../../../services/session/userProfile';
import { store } from '../../../store/store';
import { useAppSelector } from '../../../store/useAppSelector';
import { updateUserProfile } from '../../../store/user';

/** How the account is kept, fresh from the platform. Other screens learn of it, too. */
export function useSecurityStatus() {
  const { userInfo } = useAuth();
  const { failure, isSignedOut, reload } = useScreenData(refreshUserProfile, { whenEmpty: 'failed' });
  const profile = useAppSelector(({ user }) => user.profile);
  const phone = profile?.phone || userInfo?.phone || '';
  const facts = { ...profile, phone };

  return {
    ...facts,
    signedOut: isSignedOut,
    /** Without it, what is missing above may well be there. */
    isKnown: profile !== null,
    failure: profile ? undefined : failure,
    reload,
    securityLevel: calculateSecurityLevel(facts),
    update: (changes: Partial<UserProfile>) => {
      store.dispatch(updateUserProfile(changes));
      if (!profile) void reload();
    },
  };
}

export type SecurityStatus = ReturnType<typeof useSecurityStatus>;
