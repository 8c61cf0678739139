/*
 * Two effects follow the id of the current video. One writes it to the history whenever the id
 * changes, even if the screen is hidden, while the other reports the view only when the screen is
 * visible.
 */
import { useEffect, useEffectEvent, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { log } from '../../../platform/log';
import { addHistoryItem } from '../../../services/shops/browseHistory';

/** Remembers on the phone what was watched, and tells the platform, once for each video. */
export function useWatched(video: VideoItem | undefined, isScreenVisible: boolean): void {
  const reported = useRef(new Set<string>());

  // Reads the newest `video`, so a changed title or number of likes doesn't write the history
  // again.
  const remember = useEffectEvent((_id: string) => {
    if (!video) return;
    const { id, title, cover, author, likes, duration } = video;
    addHistoryItem({
      type: 'video',
      itemId: id,
      name: readText(title),
      image: readText(cover),
      author: readText(author),
      // A count comes as it is shown, such as 1.2万.
      likes: readText(likes) || 0,
      duration: readText(duration),
    }).catch((error: unknown) => log.warn('保存浏览记录失败:', error));
  });
  const report = useEffectEvent(async (id: string) => {
    if (reported.current.has(id)) return;
    // Added before the request, so a second call in the meantime sends nothing. A failure removes
    // the id, and the next visit reports it again.
    reported.current.add(id);
    const { success } = await apiService.reportVideoView(id);
    if (!success) reported.current.delete(id);
  });

  const id = video?.id;
  useEffect(() => {
    if (id) remember(id);
  }, [id]);
  useEffect(() => {
    if (id && isScreenVisible) void report(id);
  }, [id, isScreenVisible]);
}
