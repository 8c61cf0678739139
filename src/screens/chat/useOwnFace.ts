import type { Speaker } from '../../domains/chat/MessageRow';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useAuth } from '../../services/session/AuthContext';

/** How the user looks beside their own messages. */
export function useOwnFace(): Speaker {
  const { profile } = useOwnProfile();
  const { userInfo } = useAuth();
  return { name: userInfo?.phone ?? '', picture: profile?.avatar };
}
