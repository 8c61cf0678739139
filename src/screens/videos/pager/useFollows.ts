/*
 * Keeps one map from author to whether the signed-in user follows them. It is filled from two
 * sides, by a profile request for the author of the video in sight and by the outcomes of follow
 * presses, and both write through the same setter. An author without an entry counts as not
 * followed.
 */
import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readFlag, readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { useFollowing } from '../../../services/videos/useFollowing';

/** Whether the user follows those whose videos come by; asked for each author once, when one of theirs is in sight. */
export function useFollows(inSight: VideoItem | undefined) {
  const { isLoggedIn, userKey } = useAuth();
  const [follows, change] = useUserScopedState<Record<string, boolean>>({});
  // Builds on the old map, since several answers may arrive before the next render.
  const set = (authorUuid: string, isFollowing: boolean) => change((old) => ({ ...old, [authorUuid]: isFollowing }));
  const { isBusy, follow } = useFollowing(({ authorUuid, isFollowing }) => set(authorUuid, isFollowing));

  const author = readText(inSight?.author_uuid);
  // A stored `false` is an answer too, so only `undefined` leads to a request. A test for a falsy
  // value would treat authors who aren't followed as still unknown.
  const isUnknown = isLoggedIn && author !== '' && follows[author] === undefined;
  const asked = isUnknown ? { userKey, author } : undefined;
  const { loading } = useLatestResult(asked, async ({ author: uuid }, isCurrent) => {
    const { success, data } = await apiService.getVideoAuthorProfile(uuid);
    if (isCurrent() && success && data) set(uuid, readFlag(data.is_following));
  });

  return {
    isFollowed: (authorUuid: string) => follows[authorUuid] === true,
    isAsking: (authorUuid: string) => isBusy(authorUuid) || (isUnknown && loading && authorUuid === author),
    toggleFollow: (authorUuid: string) => {
      if (!isLoggedIn) return askToSignIn('关注');
      // Without an entry `!undefined` gives true, so a press before the profile has arrived asks
      // to follow.
      void follow(authorUuid, !follows[authorUuid], (isFollowing) => set(authorUuid, isFollowing));
    },
  };
}
