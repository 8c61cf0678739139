import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import { useAuth } from '../../../services/session/AuthContext';

interface ShownVideos {
  /** When this number changes, all details are loaded again. */
  listVersion: number;
  videos: VideoItem[];
  index: number;
  /** The user who was signed in when the list was loaded. The list only shows whether this user likes the videos. */
  likesUser?: string | null;
}

/**
 * Loads what is missing in the records of videos: the URL, the author, or whether the user likes them.
 *
 * The details of each video are only loaded once, first for the visible one, then for its neighbours.
 */
export function useVideoDetails({ listVersion, videos, index, likesUser }: ShownVideos) {
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const [details, setDetails] = useUserScopedState<Record<string, VideoDetail>>({});
  const keyOf = (id: string) => `${listVersion} ${id}`;
  /** Videos whose details couldn't be loaded. They are tried again when the user gets to another video. */
  const [failed, setFailed] = useState<{ at: number; ids: string[] }>({ at: index, ids: [] });

  const loadDetail = async (id: string): Promise<VideoDetail | undefined> => {
    const { success, data } = await apiService.getVideoDetail(id);
    if (success && data) setDetails((old) => ({ ...old, [keyOf(id)]: data }));
    else setFailed((old) => ({ at: index, ids: [...(old.at === index ? old.ids : []), id] }));
    return success ? data : undefined;
  };

  const hasLikeState = (video: VideoItem) => likesUser === userKey && typeof video.is_liked === 'boolean';
  const isIncomplete = (video: VideoItem) =>
    !video.video_url || !readText(video.author_uuid) || (isLoggedIn && !hasLikeState(video));
  const failedIds = failed.at === index ? failed.ids : [];
  const next = [index, index + 1, index - 1]
    .flatMap((each) => videos[each] ?? [])
    .find((video) => !details[keyOf(video.id)] && !failedIds.includes(video.id) && isIncomplete(video))?.id;
  useLatestResult(next && !isLoading ? { userKey, listVersion, index, id: next } : undefined, ({ id }) =>
    loadDetail(id),
  );

  /** Returns the record of the video, completed with its loaded details. */
  const addDetail = (video: VideoItem): VideoItem => {
    const detail = details[keyOf(video.id)];
    return {
      ...video,
      author_uuid: readText(video.author_uuid) || readText(detail?.author_uuid),
      author: readText(video.author) || readText(detail?.author_name),
      avatar: readText(video.avatar) || readText(detail?.author_avatar),
      likes: readText(detail?.likes) || readText(video.likes),
      video_url: readText(video.video_url) || readText(detail?.video_url),
      is_liked: detail?.is_liked ?? (likesUser === userKey ? video.is_liked : false),
    };
  };
  /**
   * Returns a function that loads the details again, if they have failed to load and the video can't be played without
   * them. Otherwise returns undefined.
   */
  const getRetry = ({ id, video_url }: VideoItem) =>
    !video_url && failedIds.includes(id)
      ? () => setFailed((old) => ({ ...old, ids: old.ids.filter((each) => each !== id) }))
      : undefined;
  return { addDetail, loadDetail, getRetry };
}
