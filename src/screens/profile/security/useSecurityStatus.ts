import { useState } from 'react';

import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { useLatest } from '../../../hooks/useLatest';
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

  const { latest: reply, retry } = useLatest(String(userInfo?.phone), async (isCurrent) => {
    const answer = await apiService.getUserProfile();
    if (answer.success && answer.data && isCurrent()) store.dispatch(setUserProfile(answer.data));
    return answer;
  });

  const profile: Partial<UserProfile> = { ...changed, ...known };
  const phone = profile.phone || userInfo?.phone || '';
  return {
    ...profile,
    phone,
    /** Without it, what is missing above may well be there. */
    isKnown: known !== null,
    failure: known === null && reply?.success === false ? reply.message || '加载失败' : undefined,
    retry,
    securityLevel: calculateSecurityLevel({ ...profile, phone }),
    update: (changes: Partial<UserProfile>) => {
      setChanged({ ...changed, ...changes });
      store.dispatch(updateUserProfile(changes));
    },
  };
}
