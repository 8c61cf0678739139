import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { meansEmptyList, REQUEST_FAILED_MESSAGE, type ApiResult } from '../api/core/ApiResult';
import { readFlag, readNumber, readRows, uniqueBy, type Flag, type Numeric } from '../api/core/fields';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { isPageMissing, MAX_PARALLEL_PAGES } from '../services/loadAllPages';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { parseLoadArguments, queryKeyOf, type LoadArguments, type Query } from './query';
import { isOlderThan, MIN_RELOAD_AGE_MS, useOnAppReturn } from './useOnAppReturn';
import { applyRowUpdate, usePendingRowUpdates, type RowUpdate } from './usePendingRowUpdates';
import { useReloadAfterChange } from './useReloadAfterChange';

/** What the server may send besides the rows. Some endpoints only send the rows. */
interface PageInfo {
  total?: Numeric | null;
  has_more?: Flag | null;
  hasMore?: Flag | null;
}

type Page<T, Facts> = T[] | ({ list?: T[] | null } & PageInfo & Partial<Facts>) | null;

interface Options<T> {
  /**
   * Identifies a row. If new rows have moved a row to the next page, the server sends it again. This second copy is
   * skipped.
   */
  keyOf: (item: T) => string;
  /**
   * Set this to the endpoint's page size if the server sends neither a total nor `has_more`: a shorter page is then the
   * last one.
   */
  pageSize?: number;
  /**
   * Set this if the server's `total` may count only the rows on the page. A full page is then never taken for the last
   * one.
   */
  totalMayBePageCount?: boolean;
  loadWhenSignedOut?: boolean;
  /**
   * Set this if the server responds with an error when the user has no rows yet. The list is then shown as empty
   * instead of failed, unless it already has rows.
   */
  whenRefused?: 'none';
}

interface State<T, Facts> {
  /** Identifies the user and the query that the rows belong to. */
  dataKey: string;
  items: T[];
  /** What the first page contained besides its rows, such as sums. */
  extraFields?: Partial<Facts> & PageInfo;
  /**
   * Number of loaded pages. `receivedCount` counts all their rows, including repeated rows and rows that were removed
   * later.
   */
  pageCount: number;
  receivedCount: number;
  hasNextPage: boolean;
  phase: 'loading' | 'ready' | 'failed';
  /** Error message of the latest load, if it failed. */
  failure?: string;
  refreshing: boolean;
  loadingMore: boolean;
  /** Whether loading the next page has failed. */
  incomplete: boolean;
}

export interface PagedListState<T, Facts = object> extends Omit<State<T, Facts>, 'receivedCount'> {
  /**
   * All loaded data, without the search or filter that the app applies to `items`. If only `items` changes, the user
   * has changed the search or filter.
   */
  loadedData: unknown;
  /** Whether the rows come from an earlier load, because reloading all of them has failed. */
  isOutdated?: boolean;
  /** Number of rows that were searched on the phone. `items` only contains the matching ones. */
  searchedCount?: number;
  /** Whether nothing was loaded because nobody is signed in. */
  isSignedOut: boolean;
  /** Loads the list from the first page, after a pull to refresh. */
  refresh: () => void;
  /**
   * After a change, loads all pages again that were loaded so far. The old rows stay in place until the new ones have
   * arrived.
   */
  reload: () => void;
  /** Loads the next page, or several at once. */
  loadMore: (pages?: number) => void;
  /**
   * Changes rows on the phone right after the user's action, before the server lists the change. Return undefined to
   * remove a row.
   */
  updateRows: (change: RowUpdate<T>) => void;
}

const DEFAULT_PAGE_SIZE = 20;
/**
 * If the user has loaded more pages than this, the list isn't reloaded when the user returns to the screen. A pull to
 * refresh starts again with the first page.
 */
const MAX_RELOADED_PAGES = MAX_PARALLEL_PAGES;
/** Stop after this many pages without a new row: the server may send the same page forever. */
const MAX_PAGES_WITHOUT_NEW_ROWS = 5;

const initialState = <T, Facts>(dataKey: string): State<T, Facts> => ({
  dataKey,
  items: [],
  pageCount: 0,
  receivedCount: 0,
  hasNextPage: false,
  phase: 'loading',
  refreshing: false,
  loadingMore: false,
  incomplete: false,
});

/**
 * Loads a list page by page, for `PagedListView`. Reloads it each time the screen becomes visible or the user returns
 * to the app. A new query or another user starts a new list, and late responses for the old one are ignored.
 */
export function usePagedList<T extends object, Facts = object>(
  load: (page: number) => Promise<ApiResult<Page<T, Facts>>>,
  options: Options<T>,
): PagedListState<T, Facts>;
export function usePagedList<T extends object, Facts, Q extends Query>(
  query: Q,
  load: (query: Q, page: number) => Promise<ApiResult<Page<T, Facts>>>,
  options: Options<T>,
): PagedListState<T, Facts>;
export function usePagedList<T extends object, Facts = object>(
  ...args: LoadArguments<Options<T>>
): PagedListState<T, Facts> {
  const { query, load, options } = parseLoadArguments<Options<T>, ApiResult<Page<T, Facts>>>(args);
  const {
    keyOf,
    pageSize = DEFAULT_PAGE_SIZE,
    totalMayBePageCount = false,
    loadWhenSignedOut = false,
    whenRefused,
  } = options!;
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const dataKey = JSON.stringify([userKey, queryKeyOf(query)]);
  const [storedState, setState] = useState<State<T, Facts>>(() => initialState(dataKey));
  const state = storedState.dataKey === dataKey ? storedState : initialState<T, Facts>(dataKey);
  const canLoad = loadWhenSignedOut || (isLoggedIn && !isLoading);
  const lastRun = useRef(0);
  /**
   * True while the loaded pages are being reloaded. `loadMore` does nothing then, because it would cancel the reload.
   */
  const isReloading = useRef(false);
  /**
   * Number of the run that loads the next page. If `loadMore` is called again before the next render, this prevents the
   * same page from being loaded twice.
   */
  const loadMoreRun = useRef<number>(undefined);
  const reloadedAt = useRef(0);
  const pendingUpdates = usePendingRowUpdates<T>();

  const loadPage = async (page: number): ReturnType<typeof load> => {
    const response = await load(page);
    return whenRefused && page === 1 && state.items.length === 0 && meansEmptyList(response)
      ? { success: true }
      : response;
  };

  /**
   * Loads pages up to `lastPage` and returns the new state, or undefined if a newer run has started or the session has
   * expired.
   */
  const fetchPages = async (before: State<T, Facts>, lastPage: number) => {
    const run = (lastRun.current += 1);
    let next = before;
    do {
      const first = next.pageCount + 1;
      // Don't request pages beyond the last one, if the server has sent a total.
      const total = readNumber(next.extraFields?.total);
      const pagesLeft = total === null ? MAX_PARALLEL_PAGES : Math.max(1, Math.ceil(total / pageSize) - next.pageCount);
      const batchSize = Math.min(MAX_PARALLEL_PAGES, pagesLeft, Math.max(first, lastPage) - next.pageCount);
      const answers = await Promise.all(Array.from({ length: batchSize }, (_, index) => loadPage(first + index)));
      if (run !== lastRun.current || answers.some(({ requiresLogin }) => requiresLogin)) return undefined;
      for (const { success, data, message } of answers) {
        const expectedTotal = readNumber(next.extraFields?.total);
        const received = { received: next.receivedCount, expectedTotal, pageSize };
        const isMissing = isPageMissing(Array.isArray(data) ? { list: data } : data, received);
        if (!success || isMissing) return { ...next, failure: message || REQUEST_FAILED_MESSAGE, incomplete: true };
        next = addPage(next, data);
        if (!next.hasNextPage) break;
      }
    } while (next.hasNextPage && next.pageCount < lastPage);
    return next;
  };

  const addPage = (before: State<T, Facts>, data?: Page<T, Facts>): State<T, Facts> => {
    const { list, ...facts } = Array.isArray(data) ? { list: data } : (data ?? {});
    const rows = readRows(list);
    const items = uniqueBy([...before.items, ...rows], keyOf);
    const { total, has_more, hasMore } = facts as PageInfo;
    const count = readNumber(total);
    // Ignore a total that is lower than the number of loaded rows: it must count something else.
    const isTotalUsable = count !== null && count >= items.length;
    const isFull = rows.length >= pageSize;
    const hasMoreRows = isTotalUsable ? items.length < count || (totalMayBePageCount && isFull) : isFull;
    const more = readFlag(hasMore ?? has_more ?? hasMoreRows);
    return {
      ...before,
      items,
      extraFields: before.extraFields ?? (facts as Partial<Facts>),
      pageCount: before.pageCount + 1,
      receivedCount: before.receivedCount + rows.length,
      hasNextPage: more && rows.length > 0,
      phase: 'ready',
      failure: undefined,
      incomplete: false,
    };
  };

  /** Loads the first pages again. Replaces the list only after all of them have arrived. */
  const reloadPages = async (pages: number): Promise<string | undefined> => {
    isReloading.current = true;
    reloadedAt.current = Date.now();
    pendingUpdates.clear();
    const reloaded = await fetchPages(initialState(dataKey), pages);
    if (!reloaded) return undefined;
    isReloading.current = false;
    setState((old) => {
      if (!reloaded.incomplete) return { ...reloaded, items: pendingUpdates.applyTo(reloaded.items) };
      const before = old.dataKey === dataKey ? old : initialState<T, Facts>(dataKey);
      // Create a new array, so that the list checks again whether its end is visible.
      const items = [...before.items];
      const newState = { ...before, items, refreshing: false, loadingMore: false, failure: reloaded.failure };
      return { ...newState, phase: before.phase === 'ready' ? 'ready' : 'failed' };
    });
    return reloaded.failure;
  };

  const reloadReadPages = () => {
    // If a load was interrupted, for example by a sign-in, always reload, no matter how many pages there are.
    const wasInterrupted = isReloading.current || state.loadingMore;
    if (wasInterrupted || state.pageCount <= MAX_RELOADED_PAGES) void reloadPages(state.pageCount);
  };
  const start = useEffectEvent((_dataKey: string) => reloadReadPages());
  useEffect(() => {
    if (!isScreenVisible || !canLoad) return undefined;
    const timer = setTimeout(() => start(dataKey));
    return () => clearTimeout(timer);
  }, [dataKey, isScreenVisible, canLoad]);
  useOnAppReturn(() => {
    if (canLoad && isOlderThan(reloadedAt.current, MIN_RELOAD_AGE_MS)) reloadReadPages();
  });
  useReloadAfterChange(
    () => reloadedAt.current,
    () => canLoad && reloadReadPages(),
  );

  const refresh = () => {
    if (!canLoad) return;
    const isShown = state.phase === 'ready';
    setState(isShown ? { ...state, refreshing: true, loadingMore: false } : initialState(dataKey));
    const origin = { ...createDialogOrigin(), actionName: '刷新列表' };
    void reloadPages(1).then((failure) => failure && isShown && showAlert(origin, '提示', failure));
  };

  const loadMore = (pages = 1) => {
    if (state.phase !== 'ready' || state.loadingMore || isReloading.current || !state.hasNextPage) return;
    if (loadMoreRun.current === lastRun.current) return;
    setState({ ...state, loadingMore: true, incomplete: false });
    void loadUntilNewRows(state, pages).then(() => {
      loadMoreRun.current = undefined;
    });
    loadMoreRun.current = lastRun.current;
  };

  /**
   * Loads pages until there is a new row. New rows on the server move old ones to the next page, which may then contain
   * nothing new.
   */
  const loadUntilNewRows = async (before: State<T, Facts>, pages: number) => {
    const last = before.pageCount + MAX_PAGES_WITHOUT_NEW_ROWS;
    let next: State<T, Facts> | undefined = before;
    let added: T[];
    do {
      next = await fetchPages(next, next.pageCount + pages);
      if (!next) return;
      added = next.items.slice(before.items.length);
      if (added.length === 0 && next.pageCount >= last) next = { ...next, hasNextPage: false };
    } while (!next.incomplete && next.hasNextPage && added.length === 0);
    const newState = next;
    // Use the current rows: the user may have changed or removed some of them while the page was loading.
    setState((old) => ({ ...newState, items: [...old.items, ...added], loadingMore: false }));
  };

  const updateRows = (updateRow: RowUpdate<T>) => {
    pendingUpdates.add(updateRow);
    setState((old) => ({ ...old, items: applyRowUpdate(old.items, updateRow) }));
  };

  return {
    ...state,
    loadedData: state.items,
    searchedCount: state.items.length,
    isSignedOut: !loadWhenSignedOut && !isLoggedIn && !isLoading,
    refresh,
    reload: () => {
      if (canLoad) void reloadPages(state.pageCount);
    },
    loadMore,
    updateRows,
  };
}
