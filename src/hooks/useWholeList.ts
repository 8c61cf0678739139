import { useState } from 'react';

import { meansEmptyList, REQUEST_FAILED_MESSAGE, type ApiResult, type Rows } from '../api/core/ApiResult';
import { readNumber, readRows } from '../api/core/fields';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { isPageMissing, PAGES_AT_ONCE } from '../services/loadAllPages';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { parseLoadArguments, queryKeyOf, type LoadArguments, type Query } from './query';
import { useLatest } from './useLatest';
import type { PagedListState } from './usePagedList';
import { changeRows, useRowChanges } from './useRowChanges';

interface Options<T> {
  keyOf: (item: T) => string;
  /** None for endpoints that send everything at once. */
  pageSize?: number;
  /** Both as in `usePagedList`. */
  countsPage?: boolean;
  refused?: 'none';
}

interface Held<T, Facts> {
  /** Whose list, and which. */
  subject: string;
  items: T[];
  /** What came beside the rows. */
  facts?: Partial<Facts>;
  /** Nothing is missing. */
  complete: boolean;
  refusal?: string;
  failure?: string;
}

export interface WholeListState<T, Facts = object> extends PagedListState<T, Facts> {
  /** Only now do sums over the rows hold. */
  complete: boolean;
  /** Until then nobody knows them, and they are on their way. */
  coming: boolean;
  /** The platform's own words where it has refused to list any, which may be more than that there is none. */
  refusal?: string;
}

/**
 * A list of which the screen needs every row, for its sums or its filters: it loads page after page, and shows what has
 * come. Each time that the screen comes to the front, it asks only as far as there is anything new. Draw it with
 * `PagedList`.
 */
export function useWholeList<T extends object, Facts = object>(
  load: (page: number) => Promise<ApiResult<Rows<T> & Partial<Facts>>>,
  options: Options<T>,
): WholeListState<T, Facts>;
export function useWholeList<T extends object, Facts, Q extends Query>(
  question: Q,
  load: (query: Q, page: number) => Promise<ApiResult<Rows<T> & Partial<Facts>>>,
  options: Options<T>,
): WholeListState<T, Facts>;
export function useWholeList<T extends object, Facts = object>(
  ...asked: LoadArguments<Options<T>>
): WholeListState<T, Facts> {
  const { question: query, load, options } = parseLoadArguments<Options<T>, ApiResult<Rows<T> & Partial<Facts>>>(asked);
  const { keyOf, pageSize = Number.POSITIVE_INFINITY, countsPage = false, refused } = options!;
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const subject = JSON.stringify([userKey, queryKeyOf(query)]);
  const [kept, setKept] = useState<Held<T, Facts>>({ subject, items: [], complete: false });
  const held: Held<T, Facts> = kept.subject === subject ? kept : { subject, items: [], complete: false };
  const mayAsk = isLoggedIn && !isLoading;
  const [pulled, setPulled] = useState(false);
  const changes = useRowChanges<T>();

  /** Whoever pulls wants all of it anew: an old entry may have changed. */
  const renew = async (isCurrent: () => boolean, isPulled = false, isAgain = false): Promise<string | undefined> => {
    changes.forget();
    const before = held.complete && !isPulled ? held.items : [];
    const former = new Set(before.map(keyOf));
    const found = new Map<string, T>();
    let complete = false;
    let total: number | null = null;
    let received = 0;
    let refusal: string | undefined;
    const ask = async (page: number): ReturnType<typeof load> => {
      const answer = await load(page);
      if (!refused || page > 1 || held.items.length > 0 || !meansEmptyList(answer)) return answer;
      refusal = answer.message;
      return { success: true };
    };
    for (let page = 1; !complete;) {
      // Mostly the first one tells that there is nothing new.
      const left = total === null ? PAGES_AT_ONCE : Math.ceil(total / pageSize) - page + 1;
      const together = page === 1 ? 1 : Math.max(1, Math.min(PAGES_AT_ONCE, left));
      const first = page;
      const answers = await Promise.all(Array.from({ length: together }, (_, index) => ask(first + index)));
      if (!isCurrent() || answers.some(({ requiresLogin }) => requiresLogin)) return undefined;
      for (const { success, data, message } of answers) {
        if (!success || isPageMissing(data, { received, counted: total, pageSize })) {
          const failure = message || REQUEST_FAILED_MESSAGE;
          setKept((old) => ({ ...(old.subject === subject ? old : held), failure }));
          return failure;
        }

        const { list, ...facts }: Partial<Rows<T> & Partial<Facts>> = data ?? {};
        const rows = readRows(list);
        const known = found.size;
        for (const row of rows) if (!found.has(keyOf(row))) found.set(keyOf(row), row);
        const items = [...found.values()];
        const counted = total;
        total = readNumber(data?.total);
        received += rows.length;
        // Rows have come or gone since the first page, and moved those behind them to another one.
        const hasMoved = counted !== null && total !== null && total !== counted;
        if (hasMoved && !isAgain) return renew(isCurrent, isPulled, true);
        // The platform may send fewer at once than it is asked for: then it has counted others.
        const isShort = Number.isFinite(pageSize) && total !== null && received < total;
        const isLast = rows.length < pageSize && !isShort;
        // A total below what has come counts something else.
        const atEnd = isLast || found.size === known || (found.size === total && !countsPage);
        const rest = before.filter((row) => !found.has(keyOf(row)));
        // What follows was there before, unless the platform counts others: some may have been written in between, or removed.
        const meetsFormer =
          !atEnd &&
          rows.some((row) => former.has(keyOf(row))) &&
          (total === null || items.length + rest.length === total);
        complete = atEnd || meetsFormer;
        if (meetsFormer) items.push(...rest);
        // After a page that did not come, those before it stay while they come anew.
        const isMore = !held.complete && items.length > held.items.length;
        if (complete || isMore)
          setKept({ subject, items: changes.applyTo(items), facts: facts as Partial<Facts>, complete, refusal });
        if (complete) break;
      }
      page += together;
    }
    return undefined;
  };
  const { run } = useLatest(
    isScreenVisible && mayAsk ? subject : undefined,
    // oxlint-disable-next-line queries/complete -- it goes on from what it has found itself
    (_subject, isCurrent): Promise<unknown> => renew(isCurrent),
    { renewed: true },
  );

  const refresh = () => {
    if (!mayAsk) return;
    const isShown = held.items.length > 0 || held.complete;
    if (isShown) setPulled(true);
    else setKept({ subject, items: [], complete: false });
    const origin = { ...createDialogOrigin(), actionName: '刷新列表' };
    void run(async (isCurrent) => {
      const failure = await renew(isCurrent, true);
      setPulled(false);
      if (failure && isShown) showAlert(origin, '提示', failure);
    });
  };

  const { items, facts, complete, refusal, failure } = held;
  const isShown = complete || items.length > 0;
  const incomplete = isShown && !complete && failure !== undefined;
  return {
    subject,
    items,
    facts,
    complete,
    coming: !complete && failure === undefined,
    refusal,
    message: failure,
    phase: isShown ? 'ready' : failure ? 'failed' : 'loading',
    loaded: items,
    lookedThrough: items.length,
    pages: 0,
    more: false,
    refreshing: pulled,
    loadingMore: isShown && !complete && !failure,
    incomplete,
    signedOut: !isLoggedIn && !isLoading,
    refresh,
    renew: () => void run((isCurrent) => renew(isCurrent, true)),
    // Pages follow by themselves; only one that did not come is asked for by hand.
    loadMore: () => {
      if (incomplete) refresh();
    },
    change: (change) => {
      changes.add(change);
      setKept((old) => (old.subject === subject ? { ...old, items: changeRows(old.items, change) } : old));
    },
  };
}
