import type { ChatParticipant } from '../../domains/chat/MessageRow';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useAuth } from '../../services/session/AuthContext';

/** Returns the name and picture that are shown next to the user's own messages. */
export function useOwnChatParticipant(): ChatParticipant {
  const { profile } = useOwnProfile();
  const { userInfo } = useAuth();
  return { name: userInfo?.phone ?? '', picture: profile?.avatar };
}
