import { useEffect } from 'react';

import type { ChatParticipant } from '../../domains/chat/MessageRow';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useAuth } from '../../services/session/AuthContext';

/** Returns the name and picture that are shown next to the user's own messages. */
export function useOwnChatParticipant(): ChatParticipant {
  const { profile, reload } = useOwnProfile();
  const isPictureInReview = Boolean(profile?.pendingAudit?.avatar);
  // The new picture may have been approved since the profile was loaded.
  useEffect(() => {
    if (isPictureInReview) void reload();
  }, [isPictureInReview, reload]);
  const { userInfo } = useAuth();
  return { name: userInfo?.phone ?? '', picture: profile?.avatar };
}
