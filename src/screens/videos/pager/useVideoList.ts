import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { VideoItem } from '../../../api/base/videos';
import { readRows, readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { onNetworkReconnect } from '../../../platform/device/network';
import { appEvents } from '../../../services/appEvents';
import { useAuth } from '../../../services/session/AuthContext';

const PAGE_SIZE = 20;
/** The next page is asked for while one of these last videos plays. */
const NEAR_END = 3;
/** A platform that sends the same videos for ever isn't asked for ever. */
const MOST_PAGES_WITHOUT_NEWS = 5;

interface State {
  /** Changes when all videos do. */
  edition: number;
  videos: VideoItem[];
  /** For whom the platform has marked them as liked. */
  user?: string | null;
  index: number;
  pages: number;
  more: boolean;
  phase: 'loading' | 'ready' | 'failed';
  message?: string;
}

/** The rows that aren't held yet, each once. */
function newRows(rows: VideoItem[], held: VideoItem[]): VideoItem[] {
  const known = new Map(held.map((video) => [video.id, video]));
  const fresh = rows.map((row) => ({ ...row, id: readText(row.id) })).filter(({ id }) => id && !known.has(id));
  return [...new Map(fresh.map((video) => [video.id, video])).values()];
}

/** An answer without data means that there are none. */
async function loadPage(page: number) {
  const { data, ...answer } = await apiService.getVideoFeed({ page, page_size: PAGE_SIZE });
  return { ...answer, data: data ?? [] };
}

/** What the pager shows: the videos that it was opened with, else the feed, page by page. */
export function useVideoList(given: VideoItem[], initialIndex: number, isFeed: boolean) {
  const { isLoading, userKey: user } = useAuth();
  const [state, setState] = useState<State>(() => {
    const videos = newRows(readRows(given), []);
    const opened = readText(given[initialIndex]?.id);
    const index = Math.max(
      0,
      videos.findIndex(({ id }) => id === opened),
    );
    return { edition: 0, videos, user, index, pages: 0, more: false, phase: videos.length > 0 ? 'ready' : 'loading' };
  });
  const [refreshing, setRefreshing] = useState(false);
  const lastRun = useRef(0);
  const loadingMore = useRef(false);
  /** Somebody has swiped on while a page was under way: they want another try if it doesn't come. */
  const wantedMeanwhile = useRef(false);

  /** Where people have asked for it, they read why nothing comes. */
  const loadFirst = async (origin?: DialogOrigin) => {
    const run = (lastRun.current += 1);
    const { success, data, message } = await loadPage(1);
    if (run !== lastRun.current) return;
    setRefreshing(false);
    if (success && Array.isArray(data)) {
      const more = isFeed && data.length >= PAGE_SIZE;
      const videos = newRows(readRows(data), []);
      return setState({ edition: run, videos, user, index: 0, pages: 1, more, phase: 'ready' });
    }
    if (state.phase !== 'ready') setState((old) => ({ ...old, phase: 'failed', message }));
    else if (origin) showAlert({ ...origin, actionName: '刷新视频' }, '提示', message || '刷新失败，请稍后重试');
  };
  const refresh = (origin?: DialogOrigin) => {
    setRefreshing(true);
    void loadFirst(origin);
  };

  const loadMore = async () => {
    wantedMeanwhile.current = loadingMore.current;
    if (loadingMore.current || refreshing) return;
    loadingMore.current = true;
    const run = lastRun.current;
    let { pages, more } = state;
    let added: VideoItem[] = [];
    const last = pages + MOST_PAGES_WITHOUT_NEWS;
    while (more && added.length === 0) {
      const { success, data } = await loadPage(pages + 1);
      if (!success || !Array.isArray(data)) {
        // The next swipe asks again.
        if (!wantedMeanwhile.current) break;
        wantedMeanwhile.current = false;
        continue;
      }
      added = newRows(readRows(data), state.videos);
      pages += 1;
      more = data.length >= PAGE_SIZE && (added.length > 0 || pages < last);
    }
    loadingMore.current = false;
    if (run !== lastRun.current) return;
    // A swipe at the moment at which a page arrives asks for the same one again: what has come is drawn only after it.
    setState((old) => ({ ...old, pages, more, videos: [...old.videos, ...newRows(added, old.videos)] }));
  };

  useLatestResult(state.phase === 'loading' && !isLoading ? { isFeed, user } : undefined, () => loadFirst());
  // Nobody who has just posted something waits for it.
  const renew = useEffectEvent(() => refresh());
  useEffect(() => (isFeed ? appEvents.listen('life:videoFeedRefresh', () => renew()) : undefined), [isFeed]);

  const { videos, index, more } = state;
  const loadOn = useEffectEvent((_index: number) => void loadMore());
  const isNearEnd = more && index >= videos.length - NEAR_END;
  useEffect(() => {
    if (!isNearEnd) return undefined;
    loadOn(index);
    return onNetworkReconnect(() => loadOn(index));
  }, [isNearEnd, index]);

  return {
    ...state,
    refreshing: refreshing && state.phase === 'ready',
    /** For the first videos, when they did not come. */
    retry: () => setState((old) => ({ ...old, phase: 'loading' })),
    refresh: () => refresh(createDialogOrigin()),
    turnTo: (page: number) => setState((old) => ({ ...old, index: page })),
  };
}
