import { useEffect, useEffectEvent, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readFlag, readText } from '../../../api/core/fields';
import { waitUntilChangeVisible } from '../../../api/core/lastChange';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOptimisticToggles } from '../../../hooks/useOptimisticToggles';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import { appEvents, type LikeChange } from '../../../services/appEvents';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { useReturnCount } from './useReturnCount';

type Like = Omit<LikeChange, 'id'>;

const getListedLike = ({ is_liked, likes }: Pick<VideoItem, 'is_liked' | 'likes'>): Like => ({
  isLiked: readFlag(is_liked),
  likes: readText(likes),
});

/**
 * Returns the like to show until the server has counted it. Only a count of 0 is increased, because other counts may be
 * shortened, such as 1.2万 (12,000).
 */
const withToggledLike = ({ likes }: Like, isLiked: boolean): Like => ({
  isLiked,
  likes: isLiked && likes === '0' ? '1' : likes,
});

/**
 * Likes of the videos. `listVersion` changes when the list of videos is refreshed. The list then contains the newest
 * likes, so older changes are ignored.
 */
export function useVideoLikes(
  currentVideo: VideoItem | undefined,
  listVersion: number,
  loadDetail: (id: string) => Promise<VideoDetail | undefined>,
) {
  const { isLoggedIn } = useAuth();
  const [changedLikes, setChangedLikes] = useUserScopedState<Record<string, Like>>({});
  const { toggle: sendToggle } = useOptimisticToggles();
  const keyOf = (id: string) => `${listVersion} ${id}`;

  const likeOf = (video: VideoItem): Like => {
    const listed = getListedLike(video);
    const like = changedLikes[keyOf(video.id)] ?? listed;
    // The details of a video may lack the number of likes. Use the number from the list then.
    return { ...like, likes: like.likes || listed.likes };
  };
  const emitLikeChange = (id: string, like: Like) => appEvents.emit('videoLikeChanged', { id, ...like });
  // The same video may be in the feed and on its author's page, so all screens use this event.
  const applyLikeChange = useEffectEvent(({ id, ...like }: LikeChange) =>
    setChangedLikes((old) => ({ ...old, [keyOf(id)]: like })),
  );
  useEffect(() => appEvents.listen('videoLikeChanged', (like) => applyLikeChange(like)), []);

  // Load the like again when the user comes back to this screen, because they may have liked the video on another
  // device in the meantime.
  const returnCount = useReturnCount();
  const pressCount = useRef(0);
  const mayBeOutdated = isLoggedIn && returnCount > 0;
  useLatestResult(
    mayBeOutdated && currentVideo ? { returnCount, id: currentVideo.id } : undefined,
    async ({ id }, isCurrent) => {
      const before = pressCount.current;
      const detail = await loadDetail(id);
      if (detail && isCurrent() && before === pressCount.current) emitLikeChange(id, getListedLike(detail));
    },
  );

  const toggle = (video: VideoItem) => {
    pressCount.current += 1;
    const before = likeOf(video);
    emitLikeChange(video.id, withToggledLike(before, !before.isLiked));
    let known = before;
    void sendToggle(video.id, !before.isLiked, async (wanted, isLast) => {
      const updateLike = (like: Like) => {
        known = like;
        if (isLast()) emitLikeChange(video.id, known);
      };
      const { success, data, outcomeUnknown } = await apiService.likeVideo(video.id, wanted ? 'like' : 'unlike');
      const { likes } = withToggledLike(known, wanted);
      updateLike(
        success ? { isLiked: readFlag(data?.is_liked ?? wanted), likes: readText(data?.likes) || likes } : known,
      );
      const detail = outcomeUnknown && (await waitUntilChangeVisible().then(() => loadDetail(video.id)));
      if (detail) updateLike(getListedLike(detail));
      return known.isLiked === wanted;
    });
  };

  return {
    likeOf,
    toggleLike: (video: VideoItem) => (isLoggedIn ? toggle(video) : askToSignIn('点赞')),
  };
}
