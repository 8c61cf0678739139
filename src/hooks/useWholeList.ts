import { useState } from 'react';

import { meansEmptyList, REQUEST_FAILED_MESSAGE, type ApiResult, type Rows } from '../api/core/ApiResult';
import { readNumber, readRows } from '../api/core/fields';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { isPageMissing, MAX_PARALLEL_PAGES } from '../services/loadAllPages';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { parseLoadArguments, queryKeyOf, type LoadArguments, type Query } from './query';
import { useLatestResult } from './useLatestResult';
import type { PagedListState } from './usePagedList';
import { applyRowUpdate, usePendingRowUpdates } from './usePendingRowUpdates';

interface Options<T> {
  keyOf: (item: T) => string;
  /** Leave this out if the endpoint sends all rows at once. */
  pageSize?: number;
  /** For this option and `whenRefused`, see `usePagedList`. */
  totalMayBePageCount?: boolean;
  whenRefused?: 'none';
}

interface ListState<T, Facts> {
  /** Identifies the user and the query that the rows belong to. */
  dataKey: string;
  items: T[];
  /** What the response contained besides the rows. */
  extraFields?: Partial<Facts>;
  /** Whether all rows have arrived. */
  complete: boolean;
  refusalText?: string;
  failure?: string;
}

export interface WholeListState<T, Facts = object> extends PagedListState<T, Facts> {
  /** Whether all rows have arrived. Only show sums if this is true. */
  complete: boolean;
  isLoading: boolean;
  /**
   * The server's message if it refused to list any rows. Show it, because it may say more than that the list is empty.
   */
  refusalText?: string;
}

/**
 * Loads all pages of a list, for screens that need every row for sums or filters. Rows are shown as they arrive. Later
 * reloads stop as soon as all further rows are already known. Show the list with `PagedListView`.
 */
export function useWholeList<T extends object, Facts = object>(
  load: (page: number) => Promise<ApiResult<Rows<T> & Partial<Facts>>>,
  options: Options<T>,
): WholeListState<T, Facts>;
export function useWholeList<T extends object, Facts, Q extends Query>(
  query: Q,
  load: (query: Q, page: number) => Promise<ApiResult<Rows<T> & Partial<Facts>>>,
  options: Options<T>,
): WholeListState<T, Facts>;
export function useWholeList<T extends object, Facts = object>(
  ...args: LoadArguments<Options<T>>
): WholeListState<T, Facts> {
  const { query, load, options } = parseLoadArguments<Options<T>, ApiResult<Rows<T> & Partial<Facts>>>(args);
  const { keyOf, pageSize = Number.POSITIVE_INFINITY, totalMayBePageCount = false, whenRefused } = options!;
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const dataKey = JSON.stringify([userKey, queryKeyOf(query)]);
  const [storedState, setStoredState] = useState<ListState<T, Facts>>({ dataKey, items: [], complete: false });
  const state: ListState<T, Facts> =
    storedState.dataKey === dataKey ? storedState : { dataKey, items: [], complete: false };
  const canLoad = isLoggedIn && !isLoading;
  const [isRefreshing, setRefreshing] = useState(false);
  const pendingUpdates = usePendingRowUpdates<T>();

  /**
   * Loads page after page, and stops as soon as the remaining rows are already known. A full reload gets all pages,
   * because old rows may have changed, too.
   */
  const loadAll = async (
    isCurrent: () => boolean,
    isFullReload = false,
    isRestart = false,
  ): Promise<string | undefined> => {
    pendingUpdates.clear();
    const knownRows = state.complete && !isFullReload ? state.items : [];
    const knownKeys = new Set(knownRows.map(keyOf));
    const rowsByKey = new Map<string, T>();
    let complete = false;
    let total: number | null = null;
    let received = 0;
    let refusalText: string | undefined;
    const loadPage = async (page: number): ReturnType<typeof load> => {
      const response = await load(page);
      if (!whenRefused || page > 1 || state.items.length > 0 || !meansEmptyList(response)) return response;
      refusalText = response.message;
      return { success: true };
    };
    for (let page = 1; !complete;) {
      // Start with a single page: usually it shows that there is nothing new.
      const pagesLeft = total === null ? MAX_PARALLEL_PAGES : Math.ceil(total / pageSize) - page + 1;
      const batchSize = page === 1 ? 1 : Math.max(1, Math.min(MAX_PARALLEL_PAGES, pagesLeft));
      const first = page;
      const answers = await Promise.all(Array.from({ length: batchSize }, (_, index) => loadPage(first + index)));
      if (!isCurrent() || answers.some(({ requiresLogin }) => requiresLogin)) return undefined;
      for (const { success, data, message } of answers) {
        if (!success || isPageMissing(data, { received, expectedTotal: total, pageSize })) {
          const failure = message || REQUEST_FAILED_MESSAGE;
          setStoredState((old) => ({ ...(old.dataKey === dataKey ? old : state), failure }));
          return failure;
        }

        const { list, ...facts }: Partial<Rows<T> & Partial<Facts>> = data ?? {};
        const rows = readRows(list);
        const countBefore = rowsByKey.size;
        for (const row of rows) if (!rowsByKey.has(keyOf(row))) rowsByKey.set(keyOf(row), row);
        const items = [...rowsByKey.values()];
        const previousTotal = total;
        total = readNumber(data?.total);
        received += rows.length;
        // The total has changed since the previous page, so rows may have moved to other pages: start again, but only
        // once.
        const hasMoved = previousTotal !== null && total !== null && total !== previousTotal;
        if (hasMoved && !isRestart) return loadAll(isCurrent, isFullReload, true);
        // The server may send fewer rows per page than requested. A short page isn't the last one then.
        const isPageSizeLimited = Number.isFinite(pageSize) && total !== null && received < total;
        const isLast = rows.length < pageSize && !isPageSizeLimited;
        // Stop when the number of rows equals the total, unless the total may only count the rows of this page. If
        // there are more rows than the total, the total counts something else, so continue.
        const atEnd = isLast || rowsByKey.size === countBefore || (rowsByKey.size === total && !totalMayBePageCount);
        const remainingRows = knownRows.filter((row) => !rowsByKey.has(keyOf(row)));
        // Reuse the remaining rows of the previous load, unless the total shows that other rows were added or removed.
        const reachesKnownRows =
          !atEnd &&
          rows.some((row) => knownKeys.has(keyOf(row))) &&
          (total === null || items.length + remainingRows.length === total);
        complete = atEnd || reachesKnownRows;
        if (reachesKnownRows) items.push(...remainingRows);
        // If the previous load failed halfway, keep its rows on the screen until this load has more rows.
        const hasMoreToShow = !state.complete && items.length > state.items.length;
        if (complete || hasMoreToShow)
          setStoredState({
            dataKey,
            items: pendingUpdates.applyTo(items),
            extraFields: facts as Partial<Facts>,
            complete,
            refusalText,
          });
        if (complete) break;
      }
      page += batchSize;
    }
    return undefined;
  };
  const { run } = useLatestResult(
    isScreenVisible && canLoad ? dataKey : undefined,
    // oxlint-disable-next-line queries/complete -- `loadAll` continues from the rows that are already loaded
    (_dataKey, isCurrent): Promise<unknown> => loadAll(isCurrent),
    { autoReload: true },
  );

  const refresh = () => {
    if (!canLoad) return;
    const isShown = state.items.length > 0 || state.complete;
    if (isShown) setRefreshing(true);
    else setStoredState({ dataKey, items: [], complete: false });
    const origin = { ...createDialogOrigin(), actionName: '刷新列表' };
    void run(async (isCurrent) => {
      const failure = await loadAll(isCurrent, true);
      setRefreshing(false);
      if (failure && isShown) showAlert(origin, '提示', failure);
    });
  };

  const { items, extraFields, complete, refusalText, failure } = state;
  const isShown = complete || items.length > 0;
  const incomplete = isShown && !complete && failure !== undefined;
  return {
    dataKey,
    items,
    extraFields,
    complete,
    isLoading: !complete && failure === undefined,
    refusalText,
    failure,
    phase: isShown ? 'ready' : failure ? 'failed' : 'loading',
    loadedData: items,
    searchedCount: items.length,
    pageCount: 0,
    hasNextPage: false,
    refreshing: isRefreshing,
    loadingMore: isShown && !complete && !failure,
    incomplete,
    isSignedOut: !isLoggedIn && !isLoading,
    refresh,
    reload: () => void run((isCurrent) => loadAll(isCurrent, true)),
    // All pages are loaded automatically. Only a failed one needs a retry.
    loadMore: () => {
      if (incomplete) refresh();
    },
    updateRows: (change) => {
      pendingUpdates.add(change);
      setStoredState((old) => (old.dataKey === dataKey ? { ...old, items: applyRowUpdate(old.items, change) } : old));
    },
  };
}
