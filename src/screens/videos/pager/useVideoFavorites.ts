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

/**
 * Maps the id of each favorite video to the id of the server's record. The record's id is undefined for a new favorite
 * until the list is loaded again.
 */
type Favorites = Record<string, Id | undefined>;

/** How many of the user's newest favorites are loaded. */
const MAX_FAVORITES = 500;

/**
 * The user's favorite videos. They can also change on other screens and devices, so they are loaded again when the
 * screen becomes visible or the user refreshes the videos.
 *
 * Leave `listVersion` undefined until the first videos are loaded, so that the request for the favorites doesn't delay
 * them.
 */
export function useVideoFavorites(listVersion: number | undefined) {
  const { isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const [favorites, setFavorites] = useUserScopedState<Favorites | undefined>(undefined);
  /** The newest value of `favorites`. Functions that are still running can't see the new state. */
  const latestFavorites = useRef(favorites);
  const { toggle: sendToggle, pendingValueOf } = useOptimisticToggles();
  /** Increases with each added or removed favorite. A list that was requested earlier is ignored. */
  const changeCount = useRef(0);

  const applyFavorites = (found: Favorites) => {
    latestFavorites.current = found;
    setFavorites(() => found);
  };
  const updateFavorite = (id: string, isFavorite: boolean) => {
    changeCount.current += 1;
    const { [id]: _, ...others } = latestFavorites.current ?? {};
    applyFavorites(isFavorite ? { ...others, [id]: undefined } : others);
  };

  /** Returns undefined if another user has signed in: `favorites` is reset then, but the ref isn't. */
  const getKnownFavorites = () => favorites && latestFavorites.current;

  const loadFavorites = async (refused?: { list: [] }): Promise<Favorites | undefined> => {
    // A recent change may not be visible on the server yet.
    await waitUntilChangeVisible();
    const before = changeCount.current;
    const response = await apiService.getFavorites({ item_type: 'video', page_size: MAX_FAVORITES });
    const { success, data } = refused ? defaultIfNotFound(response, refused) : response;
    if (!success || !Array.isArray(data?.list)) return undefined;
    const found: Favorites = {};
    for (const { id, item_id } of readRows(data.list)) {
      if (readText(item_id)) found[readText(item_id)] = readId(id);
    }
    if (before === changeCount.current) applyFavorites(found);
    return found;
  };
  const canLoad = listVersion !== undefined && isLoggedIn && isScreenVisible;
  useLatestResult(canLoad ? `${userKey} ${listVersion}` : undefined, async () => void (await loadFavorites()));

  /** Returns an error message, or undefined if the video is a favorite afterwards. */
  const add = async ({ id, title, cover, author, likes, duration, video_url }: VideoItem) => {
    // Check first whether the video already is a favorite. Otherwise there would be two records, and one would remain
    // after a removal. Pass an empty list, because the server may refuse this request for users without favorites.
    const before = getKnownFavorites() ?? (await loadFavorites({ list: [] }));
    if (!before) return '收藏失败';
    if (id in before) return undefined;
    const { success, message, outcomeUnknown } = await apiService.addFavorite({
      item_type: 'video',
      item_id: id,
      item_name: readText(title),
      item_image: readText(cover),
      item_data: { author, likes, duration, video_url },
    });
    if (success) updateFavorite(id, true);
    // Load the list: it contains the new record's id. If the response was lost, it also shows whether the favorite was
    // added.
    const found = success || outcomeUnknown ? await loadFavorites() : undefined;
    return success || (found && id in found) ? undefined : message || '收藏失败';
  };

  const remove = async ({ id }: VideoItem) => {
    const recordId = getKnownFavorites()?.[id] ?? (await loadFavorites())?.[id];
    if (!recordId) return '未找到收藏记录，请下拉刷新后重试';
    const { success, message } = await apiService.deleteFavorite(recordId);
    if (success) {
      updateFavorite(id, false);
      return undefined;
    }
    // Check whether the favorite is gone in spite of the error. The response may have been lost, or the user has
    // removed the favorite on another device.
    const found = await loadFavorites();
    return found && !(id in found) ? undefined : message || '取消收藏失败';
  };

  const isFavorite = ({ id }: VideoItem) => pendingValueOf(id) ?? (favorites !== undefined && id in favorites);
  const toggle = (video: VideoItem) => {
    const origin = { ...createDialogOrigin(), actionName: `「${readText(video.title) || '视频'}」` };
    void sendToggle(video.id, !isFavorite(video), async (wanted, isLast) => {
      const failure = await (wanted ? add(video) : remove(video));
      if (failure && isLast()) showAlert(origin, '提示', failure);
      return !failure;
    });
  };
  return {
    isFavorite,
    toggleFavorite: (video: VideoItem) => (isLoggedIn ? toggle(video) : askToSignIn('收藏')),
  };
}
