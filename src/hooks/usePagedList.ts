import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { REQUEST_FAILED_MESSAGE, type ApiResult, type PagedList } from '../api/core/ApiResult';
import { showAlert } from '../platform/alert';

interface State<T> {
  /** Which list this is the state of. */
  key: string;
  items: T[];
  total: number;
  phase: 'loading' | 'ready' | 'failed';
  /** What the server said when the first page did not come. */
  message?: string;
  refreshing: boolean;
  loadingMore: boolean;
  /** The next page did not come: there is more than the list shows. */
  incomplete: boolean;
}

export interface PagedListState<T> extends State<T> {
  refresh: () => void;
  loadMore: () => void;
}

const notYetLoaded = <T>(key: string): State<T> => ({
  key,
  items: [],
  total: 0,
  phase: 'loading',
  refreshing: false,
  loadingMore: false,
  incomplete: false,
});

/**
 * A list that the server gives page by page. `key` names what is listed (the tab, the words searched for): when it
 * changes the list starts anew, and pages of the former one that still arrive are dropped.
 */
export function usePagedList<T>(load: (page: number) => Promise<ApiResult<PagedList<T>>>, key = ''): PagedListState<T> {
  const [kept, setState] = useState<State<T>>(() => notYetLoaded(key));
  const state = kept.key === key ? kept : notYetLoaded<T>(key);
  const lastRun = useRef(0);
  const nextPage = useRef(1);

  const fetchPage = async (page: number) => {
    const run = (lastRun.current += 1);
    const { success, data, message } = await load(page);
    if (run !== lastRun.current) return;
    const failed = !success || !data;
    if (failed && page === 1 && state.phase === 'ready') showAlert('提示', message || REQUEST_FAILED_MESSAGE);
    setState((old) => {
      const before = old.key === key ? old : notYetLoaded<T>(key);
      const incomplete = failed && (page > 1 || before.incomplete);
      const settled = { ...before, message, refreshing: false, loadingMore: false, incomplete };
      // What is on the screen stays there; only a list that never came counts as failed.
      if (failed) return { ...settled, phase: before.phase === 'ready' ? 'ready' : 'failed' };
      nextPage.current = page + 1;
      return {
        ...settled,
        phase: 'ready',
        total: data.total,
        items: page === 1 ? data.list : [...before.items, ...data.list],
      };
    });
  };

  const start = useEffectEvent((_key: string) => void fetchPage(1));
  useEffect(() => {
    start(key);
    return () => void (lastRun.current += 1);
  }, [key]);

  const refresh = () => {
    setState(state.phase === 'ready' ? { ...state, refreshing: true } : notYetLoaded(key));
    void fetchPage(1);
  };
  const loadMore = () => {
    if (state.phase !== 'ready' || state.loadingMore || state.refreshing || state.items.length >= state.total) return;
    setState({ ...state, loadingMore: true, incomplete: false });
    void fetchPage(nextPage.current);
  };

  return { ...state, refresh, loadMore };
}
