/*
 * Records watched videos in two places through separate effects. The history on the phone is
 * written whenever another video id comes up, even while the screen is hidden, whereas the server
 * is told only while the screen is visible.
 */
import { useEffect, useEffectEvent, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readText } from '../../../api/core/fields';
import { log } from '../../../platform/log';
import { addHistoryItem } from '../../../services/shops/browseHistory';

/** Adds each watched video to the history on the phone, and reports it once to the server. */
export function useRecordWatchedVideo(video: VideoItem | undefined, isScreenVisible: boolean): void {
  const reportedIds = useRef(new Set<string>());

  // The id only triggers the effect; the entry is built from the video of the latest render. Later
  // changes to its title or likes don't save it again.
  const addToHistory = useEffectEvent((_id: string) => {
    if (!video) return;
    const { id, title, cover, author, likes, duration } = video;
    addHistoryItem({
      type: 'video',
      itemId: id,
      name: readText(title),
      image: readText(cover),
      author: readText(author),
      // The number of likes is text, such as 1.2万.
      likes: readText(likes) || 0,
      duration: readText(duration),
    }).catch((error: unknown) => log.warn('保存浏览记录失败:', error));
  });
  const reportView = useEffectEvent(async (id: string) => {
    if (reportedIds.current.has(id)) return;
    // Noted before the request, so that leaving and coming back meanwhile doesn't report the view
    // twice. A failure removes the id, and the next change of video or visibility can report it
    // again.
    reportedIds.current.add(id);
    const { success } = await apiService.reportVideoView(id);
    if (!success) reportedIds.current.delete(id);
  });

  const id = video?.id;
  useEffect(() => {
    if (id) addToHistory(id);
  }, [id]);
  useEffect(() => {
    if (id && isScreenVisible) void reportView(id);
  }, [id, isScreenVisible]);
}
