import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useAuth } from '../../services/session/AuthContext';

/** Who is signed in, as soon as it is known. */
export function useOwnUuid(): string | undefined {
  const { isLoggedIn, userInfo } = useAuth();
  const { profile } = useOwnProfile();
  return isLoggedIn ? userInfo?.uuid || profile?.uuid : undefined;
}
