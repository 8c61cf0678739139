/*
 * Tells whether a video is liked and how many likes it has, preferring the last change heard of
 * over what the list says. Presses, answers to them and details read after a return all go out as
 * `videoLikeChanged` events, and the listener here writes them into the state, so nothing else in
 * the hook sets it. A press shows its expected result at once, then sends the wish and corrects
 * the display by the answer.
 */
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
import { useReturns } from './useReturns';

type Like = Omit<LikeChange, 'id'>;

const likeIn = ({ is_liked, likes }: Pick<VideoItem, 'is_liked' | 'likes'>): Like => ({
  isLiked: readFlag(is_liked),
  likes: readText(likes),
});

/** As people see it before the platform has counted. */
const turned = ({ likes }: Like, isLiked: boolean): Like => ({
  isLiked,
  likes: isLiked && likes === '0' ? '1' : likes,
});

/** A refresh brings another `edition` of the videos, which tells the likes anew. */
export function useLikes(
  inSight: VideoItem | undefined,
  edition: number,
  readDetail: (id: string) => Promise<VideoDetail | undefined>,
) {
  const { isLoggedIn } = useAuth();
  const [changed, change] = useUserScopedState<Record<string, Like>>({});
  const { toggle: wish } = useOptimisticToggles();
  // When the edition goes from 3 to 4, an entry under `3 7` no longer matches, and video 7 shows
  // what the new list says.
  const keyOf = (id: string) => `${edition} ${id}`;

  const likeOf = (video: VideoItem): Like => {
    const listed = likeIn(video);
    const like = changed[keyOf(video.id)] ?? listed;
    // A video's detail may leave out how many there are.
    return { ...like, likes: like.likes || listed.likes };
  };
  const show = (id: string, like: Like) => appEvents.emit('videoLikeChanged', { id, ...like });
  // The same video may lie in the feed and on its author's page.
  const hear = useEffectEvent(({ id, ...like }: LikeChange) => change((old) => ({ ...old, [keyOf(id)]: like })));
  // Listens once for the life of the component. `hear` is an effect event, so it still files a
  // like under the edition of the latest render.
  useEffect(() => appEvents.listen('videoLikeChanged', (like) => hear(like)), []);

  // They may have pressed it on another phone meanwhile.
  const returns = useReturns();
  const presses = useRef(0);
  const isOlder = isLoggedIn && returns > 0;
  useLatestResult(isOlder && inSight ? { returns, id: inSight.id } : undefined, async ({ id }, isCurrent) => {
    // A press during the request makes its answer outdated: if `presses` was 2 before and is 3
    // now, the detail is dropped, or it would undo what the press has just shown.
    const before = presses.current;
    const detail = await readDetail(id);
    if (detail && isCurrent() && before === presses.current) show(id, likeIn(detail));
  });

  const toggle = (video: VideoItem) => {
    presses.current += 1;
    const before = likeOf(video);
    show(video.id, turned(before, !before.isLiked));
    // What a failed request falls back to: first the state from before the press, then whatever
    // the answers tell.
    let known = before;
    void wish(video.id, !before.isLiked, async (wanted, isLast) => {
      // Keeps every answer, but shows it only while no later wish has taken over, so that quick
      // presses don't make the display jump back.
      const learn = (like: Like) => {
        known = like;
        if (isLast()) show(video.id, known);
      };
      const { success, data, outcomeUnknown } = await apiService.likeVideo(video.id, wanted ? 'like' : 'unlike');
      const { likes } = turned(known, wanted);
      // An answer without a count keeps the expected one: a like turns '0' into '1', while '1.2万'
      // stays as it is. A failure shows `known` again, which takes back the expected result.
      learn(success ? { isLiked: readFlag(data?.is_liked ?? wanted), likes: readText(data?.likes) || likes } : known);
      // Nobody can tell yet whether the wish was carried out, so the detail decides, read only
      // after a change has had time to show.
      const detail = outcomeUnknown && (await waitUntilChangeVisible().then(() => readDetail(video.id)));
      if (detail) learn(likeIn(detail));
      // Compared with the wish instead of returning `success`, since a request whose answer got
      // lost may still have done its work.
      return known.isLiked === wanted;
    });
  };

  return {
    likeOf,
    toggleLike: (video: VideoItem) => (isLoggedIn ? toggle(video) : askToSignIn('点赞')),
  };
}
