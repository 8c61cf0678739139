import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { UserProfile } from '../../../api/account/profile';
import { useLatest } from '../../../components/useLatest';
import { calculateSecurityLevel } from '../../../services/securityLevel';
import { useAuth } from '../../../services/session/AuthContext';
import { store, useAppSelector } from '../../../store/store';
import { setUserProfile, updateUserProfile } from '../../../store/user';

/** How the account is kept, fresh from the platform. Other screens learn of it, too. */
export function useSecurityStatus() {
  const { userInfo } = useAuth();
  const known = useAppSelector(({ user }) => user.profile);
  /** What was changed here, for when the profile could not be loaded. */
  const [changed, setChanged] = useState<Partial<UserProfile>>({});

  useLatest(String(userInfo?.phone), async (isCurrent) => {
    const { success, data } = await apiService.getUserProfile();
    if (success && data && isCurrent()) store.dispatch(setUserProfile(data));
  });

  const profile: Partial<UserProfile> = { ...changed, ...known };
  const phone = profile.phone || userInfo?.phone || '';
  return {
    ...profile,
    phone,
    securityLevel: calculateSecurityLevel({ ...profile, phone }),
    update: (changes: Partial<UserProfile>) => {
      setChanged({ ...changed, ...changes });
      store.dispatch(updateUserProfile(changes));
    },
  };
}
