import { useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { defaultIfNotFound } from '../../../api/core/ApiResult';
import { readId, readRows, readText, type Id } from '../../../api/core/fields';
import { waitUntilChangeVisible } from '../../../api/core/lastChange';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOptimisticToggles } from '../../../hooks/useOptimisticToggles';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { askToSignIn } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';

/** By video, the id of the mark that the platform keeps; nothing where it is too new to be known. */
type Marks = Record<string, Id | undefined>;

/** As many of the newest marks as are looked through. */
const ALL = 500;

/**
 * Marks are set and removed on other pages and phones, too: the platform is asked whenever the videos come to the front,
 * and after a refresh. `edition` names the videos once there are any: the marks must not keep them waiting.
 */
export function useMarks(edition: number | undefined) {
  const { isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const [marks, show] = useUserScopedState<Marks | undefined>(undefined);
  /** The same for what is under way while they change. */
  const newest = useRef(marks);
  const { toggle: wish, pendingValueOf } = useOptimisticToggles();
  /** What was asked for before a mark has changed is no longer true. */
  const changes = useRef(0);

  const learn = (found: Marks) => {
    newest.current = found;
    show(() => found);
  };
  const change = (id: string, isMarked: boolean) => {
    changes.current += 1;
    const { [id]: _, ...others } = newest.current ?? {};
    learn(isMarked ? { ...others, [id]: undefined } : others);
  };

  /** Another person's are none. */
  const known = () => marks && newest.current;

  const load = async (refused?: { list: [] }): Promise<Marks | undefined> => {
    // One that was just set or removed may take a moment to show.
    await waitUntilChangeVisible();
    const before = changes.current;
    const answer = await apiService.getFavorites({ item_type: 'video', page_size: ALL });
    const { success, data } = refused ? defaultIfNotFound(answer, refused) : answer;
    if (!success || !Array.isArray(data?.list)) return undefined;
    const found: Marks = {};
    for (const { id, item_id } of readRows(data.list)) {
      if (readText(item_id)) found[readText(item_id)] = readId(id);
    }
    if (before === changes.current) learn(found);
    return found;
  };
  const isAsked = edition !== undefined && isLoggedIn && isScreenVisible;
  useLatestResult(isAsked ? `${userKey} ${edition}` : undefined, async () => void (await load()));

  /** Yields why it didn't come about, as does `remove`. */
  const add = async ({ id, title, cover, author, likes, duration, video_url }: VideoItem) => {
    // Marked twice, a video would still be marked after the mark is removed.
    // Whoever has none yet may be refused a list.
    const before = known() ?? (await load({ list: [] }));
    if (!before) return '收藏失败';
    if (id in before) return undefined;
    const { success, message, outcomeUnknown } = await apiService.addFavorite({
      item_type: 'video',
      item_id: id,
      item_name: readText(title),
      item_image: readText(cover),
      item_data: { author, likes, duration, video_url },
    });
    if (success) change(id, true);
    // The platform knows the new mark's id, and whether there is one when its answer got lost.
    const found = success || outcomeUnknown ? await load() : undefined;
    return success || (found && id in found) ? undefined : message || '收藏失败';
  };

  const remove = async ({ id }: VideoItem) => {
    const mark = known()?.[id] ?? (await load())?.[id];
    if (!mark) return '未找到收藏记录，请下拉刷新后重试';
    const { success, message } = await apiService.deleteFavorite(mark);
    if (success) {
      change(id, false);
      return undefined;
    }
    // Its answer got lost, or it was removed elsewhere.
    const found = await load();
    return found && !(id in found) ? undefined : message || '取消收藏失败';
  };

  const isMarked = ({ id }: VideoItem) => pendingValueOf(id) ?? (marks !== undefined && id in marks);
  const toggle = (video: VideoItem) => {
    const origin = { ...createDialogOrigin(), actionName: `「${readText(video.title) || '视频'}」` };
    void wish(video.id, !isMarked(video), async (wanted, isLast) => {
      const failure = await (wanted ? add(video) : remove(video));
      if (failure && isLast()) showAlert(origin, '提示', failure);
      return !failure;
    });
  };
  return {
    isMarked,
    toggleMark: (video: VideoItem) => (isLoggedIn ? toggle(video) : askToSignIn('收藏')),
  };
}
