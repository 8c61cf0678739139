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
/** The next page is loaded when the user watches one of the last videos. */
const LOAD_MORE_BEFORE_END = 3;
/** The server may always send the same videos. After this many pages without a new one, the app stops loading more. */
const MAX_PAGES_WITHOUT_NEW_VIDEOS = 5;

interface State {
  /** Changes when the whole list is replaced. */
  listVersion: number;
  videos: VideoItem[];
  /** The user who was signed in when the list was loaded. The list only shows whether this user likes the videos. */
  likesUser?: string | null;
  index: number;
  pages: number;
  hasMore: boolean;
  phase: 'loading' | 'ready' | 'failed';
  message?: string;
}

/** Returns the videos that aren't in the list yet, without duplicates. */
function getNewVideos(rows: VideoItem[], knownVideos: VideoItem[]): VideoItem[] {
  const known = new Map(knownVideos.map((video) => [video.id, video]));
  const fresh = rows.map((row) => ({ ...row, id: readText(row.id) })).filter(({ id }) => id && !known.has(id));
  return [...new Map(fresh.map((video) => [video.id, video])).values()];
}

/** A response without data means that there are no videos. */
async function loadPage(page: number) {
  const { data, ...response } = await apiService.getVideoFeed({ page, page_size: PAGE_SIZE });
  return { ...response, data: data ?? [] };
}

/** The videos that the pager shows: the given ones, or the feed, which is loaded page by page. */
export function useVideoList(givenVideos: VideoItem[], initialIndex: number, isFeed: boolean) {
  const { isLoading, userKey } = useAuth();
  const [state, setState] = useState<State>(() => {
    const videos = getNewVideos(readRows(givenVideos), []);
    const opened = readText(givenVideos[initialIndex]?.id);
    const index = Math.max(
      0,
      videos.findIndex(({ id }) => id === opened),
    );
    return {
      listVersion: 0,
      videos,
      likesUser: userKey,
      index,
      pages: 0,
      hasMore: false,
      phase: videos.length > 0 ? 'ready' : 'loading',
    };
  });
  const [refreshing, setRefreshing] = useState(false);
  const lastRun = useRef(0);
  const loadingMore = useRef(false);
  /** Set if the user swipes on while a page is loading. If that page fails, it is tried again immediately. */
  const retryWanted = useRef(false);

  /** Loads the first page. Pass `origin` if the user has pressed refresh: a failure is then shown in an alert. */
  const loadFirst = async (origin?: DialogOrigin) => {
    const run = (lastRun.current += 1);
    const { success, data, message } = await loadPage(1);
    if (run !== lastRun.current) return;
    setRefreshing(false);
    if (success && Array.isArray(data)) {
      const hasMore = isFeed && data.length >= PAGE_SIZE;
      const videos = getNewVideos(readRows(data), []);
      return setState({ listVersion: run, videos, likesUser: userKey, index: 0, pages: 1, hasMore, phase: 'ready' });
    }
    if (state.phase !== 'ready') setState((old) => ({ ...old, phase: 'failed', message }));
    else if (origin) showAlert({ ...origin, actionName: '刷新视频' }, '提示', message || '刷新失败，请稍后重试');
  };
  const refresh = (origin?: DialogOrigin) => {
    setRefreshing(true);
    void loadFirst(origin);
  };

  const loadMore = async () => {
    retryWanted.current = loadingMore.current;
    if (loadingMore.current || refreshing) return;
    loadingMore.current = true;
    const run = lastRun.current;
    let { pages, hasMore } = state;
    let added: VideoItem[] = [];
    const last = pages + MAX_PAGES_WITHOUT_NEW_VIDEOS;
    while (hasMore && added.length === 0) {
      const { success, data } = await loadPage(pages + 1);
      if (!success || !Array.isArray(data)) {
        // Stop after a failure, unless the user has swiped on in the meantime. The next swipe tries again.
        if (!retryWanted.current) break;
        retryWanted.current = false;
        continue;
      }
      added = getNewVideos(readRows(data), state.videos);
      pages += 1;
      hasMore = data.length >= PAGE_SIZE && (added.length > 0 || pages < last);
    }
    loadingMore.current = false;
    if (run !== lastRun.current) return;
    // Check for duplicates again: until new videos are rendered, another swipe may load the same page a second time.
    setState((old) => ({ ...old, pages, hasMore, videos: [...old.videos, ...getNewVideos(added, old.videos)] }));
  };

  useLatestResult(state.phase === 'loading' && !isLoading ? { isFeed, userKey } : undefined, () => loadFirst());
  // Refreshes the feed after the user has posted a video. Shows no error if this fails, because the user isn't waiting
  // for the feed.
  const refreshSilently = useEffectEvent(() => refresh());
  useEffect(() => (isFeed ? appEvents.listen('life:videoFeedRefresh', () => refreshSilently()) : undefined), [isFeed]);

  const { videos, index, hasMore } = state;
  const loadNextPage = useEffectEvent((_index: number) => void loadMore());
  const isNearEnd = hasMore && index >= videos.length - LOAD_MORE_BEFORE_END;
  useEffect(() => {
    if (!isNearEnd) return undefined;
    loadNextPage(index);
    return onNetworkReconnect(() => loadNextPage(index));
  }, [isNearEnd, index]);

  return {
    ...state,
    refreshing: refreshing && state.phase === 'ready',
    /** Loads the first videos again after a failure. */
    retry: () => setState((old) => ({ ...old, phase: 'loading' })),
    refresh: () => refresh(createDialogOrigin()),
    showPage: (page: number) => setState((old) => ({ ...old, index: page })),
  };
}
