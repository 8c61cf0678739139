import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useAuth } from '../../services/session/AuthContext';

/** Returns the signed-in user's id, or undefined until it is known. */
export function useOwnUuid(): string | undefined {
  const { isLoggedIn, userInfo } = useAuth();
  const { profile } = useOwnProfile();
  return isLoggedIn ? userInfo?.uuid || profile?.uuid : undefined;
}
