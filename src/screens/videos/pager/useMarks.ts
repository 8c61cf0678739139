import { useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { useLatest } from '../../../hooks/useLatest';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useUsersOwn } from '../../../hooks/useUsersOwn';
import { showAlert } from '../../../platform/alerts/alert';
import { useInFront } from '../../../services/navigation/useInFront';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';

/** By video, the id of the mark that the platform keeps; nothing where it is too new to be known. */
type Marks = Record<string, number | undefined>;

/** As many of the newest marks as are looked through. */
const ALL = 500;

/**
 * Marks are set and removed on other pages and phones, too: the platform is asked whenever the videos come to the front,
 * and after a refresh. `edition` names the videos once there are any: the marks must not keep them waiting.
 */
export function useMarks(edition: number | undefined) {
  const { isLoggedIn, personKey } = useAuth();
  const inFront = useInFront();
  const [marks, change] = useUsersOwn<Marks | undefined>(undefined);
  const { run } = useOneAtATime();
  /** What was asked for before somebody pressed the button is no longer true. */
  const presses = useRef(0);

  const load = async (): Promise<Marks | undefined> => {
    const before = presses.current;
    const { success, data } = await apiService.getFavorites({ item_type: 'video', page_size: ALL });
    if (!success || !Array.isArray(data?.list)) return undefined;
    const found: Marks = {};
    for (const { id, item_id } of readRows(data.list)) {
      if (readText(item_id)) found[readText(item_id)] = readNumber(id) ?? undefined;
    }
    if (before === presses.current) change(() => found);
    return found;
  };
  const isAsked = edition !== undefined && isLoggedIn && inFront;
  useLatest(isAsked ? `${personKey} ${edition}` : undefined, async () => void (await load()));

  const show = (id: string, isMarked: boolean) => {
    presses.current += 1;
    change((old = {}) => {
      const { [id]: _, ...others } = old;
      return isMarked ? { ...others, [id]: undefined } : others;
    });
  };

  const add = async ({ id, title = '', cover = '', author, likes, duration, video_url }: VideoItem) => {
    // Marked twice, a video would still be marked after the mark is removed.
    const before = marks ?? (await load());
    if (!before) return showAlert('提示', '收藏失败');
    if (id in before) return;
    show(id, true);
    const { success, message, unanswered } = await apiService.addFavorite({
      item_type: 'video',
      item_id: id,
      item_name: title,
      item_image: cover,
      item_data: { author, likes, duration, video_url },
    });
    // The platform knows the new mark's id, and whether there is one when its answer got lost.
    const found = success || unanswered ? await load() : undefined;
    if (success || (found && id in found)) return;
    show(id, false);
    showAlert('提示', message || '收藏失败');
  };

  const remove = async ({ id }: VideoItem) => {
    const mark = marks?.[id] ?? (await load())?.[id];
    if (!mark) return showAlert('提示', '未找到收藏记录，请下拉刷新后重试');
    show(id, false);
    const { success, message } = await apiService.deleteFavorite(mark);
    if (success) return;
    // Its answer got lost, or it was removed elsewhere.
    const found = await load();
    if (found && !(id in found)) return;
    change((old) => ({ ...old, [id]: mark }));
    showAlert('提示', message || '取消收藏失败');
  };

  const isMarked = ({ id }: VideoItem) => marks !== undefined && id in marks;
  return {
    isMarked,
    toggleMark: (video: VideoItem) =>
      isLoggedIn ? void run(() => (isMarked(video) ? remove(video) : add(video))) : askToSignIn('收藏'),
  };
}
