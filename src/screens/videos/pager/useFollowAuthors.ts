/*
 * Keeps a map from author id to follow state, filled both by a profile query for the current
 * video's author and by the user's own follow actions. An author missing from the map is unknown,
 * which is what triggers the query; once an answer is stored, the query becomes undefined.
 */
import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readFlag, readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { useFollowActions } from '../../../services/videos/useFollowActions';

/**
 * Returns whether the user follows the authors of the videos, and a function to follow or unfollow them. Asks the
 * server once for each author, when one of their videos is visible.
 */
export function useFollowAuthors(currentVideo: VideoItem | undefined) {
  const { isLoggedIn, userKey } = useAuth();
  const [follows, setFollows] = useUserScopedState<Record<string, boolean>>({});
  const setIsFollowing = (authorUuid: string, isFollowing: boolean) =>
    setFollows((old) => ({ ...old, [authorUuid]: isFollowing }));
  const { isBusy, follow } = useFollowActions(({ authorUuid, isFollowing }) => setIsFollowing(authorUuid, isFollowing));

  const author = readText(currentVideo?.author_uuid);
  const isUnknown = isLoggedIn && author !== '' && follows[author] === undefined;
  const query = isUnknown ? { userKey, author } : undefined;
  const { isLoading } = useLatestResult(query, async ({ author: uuid }, isCurrent) => {
    const { success, data } = await apiService.getVideoAuthorProfile(uuid);
    // Late answers for an earlier author or user are dropped. After a failed request the author
    // stays unknown, and `isFollowed` returns false.
    if (isCurrent() && success && data) setIsFollowing(uuid, readFlag(data.is_following));
  });

  return {
    isFollowed: (authorUuid: string) => follows[authorUuid] === true,
    isFollowPending: (authorUuid: string) => isBusy(authorUuid) || (isUnknown && isLoading && authorUuid === author),
    toggleFollow: (authorUuid: string) => {
      if (!isLoggedIn) return askToSignIn('关注');
      // An unknown author counts as not followed, so the first press follows. A stored true
      // requests false, which unfollows.
      void follow(authorUuid, !follows[authorUuid], (isFollowing) => setIsFollowing(authorUuid, isFollowing));
    },
  };
}
