import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoDetail, VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import { useAuth } from '../../../services/session/AuthContext';

interface Shown {
  /** Another one tells anew what was known. */
  edition: number;
  videos: VideoItem[];
  index: number;
  /** For whom the platform has marked them as liked. */
  user?: string | null;
}

/**
 * Videos come from many places, and some lack what is needed: where they play, whose they are, whether the user likes
 * them. The platform is asked once for each, the one in sight first, then its neighbours.
 */
export function useDetails({ edition, videos, index, user: marksOf }: Shown) {
  const { isLoading, isLoggedIn, userKey: user } = useAuth();
  const [details, change] = useUserScopedState<Record<string, VideoDetail>>({});
  const keyOf = (id: string) => `${edition} ${id}`;
  /** What did not come is asked for again when another video is in sight. */
  const [failed, setFailed] = useState<{ at: number; ids: string[] }>({ at: index, ids: [] });

  const read = async (id: string): Promise<VideoDetail | undefined> => {
    const { success, data } = await apiService.getVideoDetail(id);
    if (success && data) change((old) => ({ ...old, [keyOf(id)]: data }));
    else setFailed((old) => ({ at: index, ids: [...(old.at === index ? old.ids : []), id] }));
    return success ? data : undefined;
  };

  const isMarked = (video: VideoItem) => marksOf === user && typeof video.is_liked === 'boolean';
  const lacks = (video: VideoItem) =>
    !video.video_url || !readText(video.author_uuid) || (isLoggedIn && !isMarked(video));
  const hopeless = failed.at === index ? failed.ids : [];
  const next = [index, index + 1, index - 1]
    .flatMap((each) => videos[each] ?? [])
    .find((video) => !details[keyOf(video.id)] && !hopeless.includes(video.id) && lacks(video))?.id;
  useLatestResult(next && !isLoading ? { user, edition, index, id: next } : undefined, ({ id }) => read(id));

  /** The record with all that is known of it. */
  const complete = (video: VideoItem): VideoItem => {
    const detail = details[keyOf(video.id)];
    return {
      ...video,
      author_uuid: readText(video.author_uuid) || readText(detail?.author_uuid),
      author: readText(video.author) || readText(detail?.author_name),
      avatar: readText(video.avatar) || readText(detail?.author_avatar),
      likes: readText(detail?.likes) || readText(video.likes),
      video_url: readText(video.video_url) || readText(detail?.video_url),
      is_liked: detail?.is_liked ?? (marksOf === user ? video.is_liked : false),
    };
  };
  /** For a video that can't play, since nobody has told where it lies. */
  const askAgain = ({ id, video_url }: VideoItem) =>
    !video_url && hopeless.includes(id)
      ? () => setFailed((old) => ({ ...old, ids: old.ids.filter((each) => each !== id) }))
      : undefined;
  return { complete, read, askAgain };
}
