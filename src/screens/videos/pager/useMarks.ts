import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { useLatest } from '../../../hooks/useLatest';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useUsersOwn } from '../../../hooks/useUsersOwn';
import { showAlert } from '../../../platform/alerts/alert';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';

/** By video, the id of the mark that the platform keeps; nothing where it is too new to be known. */
type Marks = Record<string, number | undefined>;

/** As many of the newest marks as are looked through. */
const ALL = 500;

/** `isNeeded` once there is a video: the marks must not keep it waiting. */
export function useMarks(isNeeded: boolean) {
  const { isLoggedIn, userInfo } = useAuth();
  const [marks, change] = useUsersOwn<Marks | undefined>(undefined);
  const { run } = useOneAtATime();

  const load = async (): Promise<Marks | undefined> => {
    const { success, data } = await apiService.getFavorites({ item_type: 'video', page_size: ALL });
    if (!success || !Array.isArray(data?.list)) return undefined;
    const found: Marks = {};
    for (const { id, item_id } of readRows(data.list)) {
      if (readText(item_id)) found[readText(item_id)] = readNumber(id) ?? undefined;
    }
    change(() => found);
    return found;
  };
  const isMissing = isNeeded && isLoggedIn && !marks;
  useLatest(isMissing ? userInfo?.phone : undefined, async () => void (await load()));

  const show = (id: string, isMarked: boolean) =>
    change((old = {}) => {
      const { [id]: _, ...others } = old;
      return isMarked ? { ...others, [id]: undefined } : others;
    });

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
    const { success, message, unanswered } = await apiService.deleteFavorite(mark);
    if (success) return;
    const found = unanswered ? await load() : undefined;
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
