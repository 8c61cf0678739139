import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { meansEmptyList, REQUEST_FAILED_MESSAGE, type ApiResult } from '../api/core/ApiResult';
import { readFlag, readNumber, readRows, withoutRepeats, type Flag, type Numeric } from '../api/core/fields';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { isPageMissing, PAGES_AT_ONCE } from '../services/loadAllPages';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { parseLoadArguments, queryKeyOf, type LoadArguments, type Query } from './query';
import { AWAY_MS, isOlder, useOnAppReturn } from './useOnAppReturn';
import { useReloadAfterChange } from './useReloadAfterChange';
import { changeRows, useRowChanges, type RowChange } from './useRowChanges';

/** What a page may say besides its rows. Some endpoints say nothing, and send the rows alone. */
interface PageFacts {
  total?: Numeric | null;
  has_more?: Flag | null;
  hasMore?: Flag | null;
}

type Page<T, Facts> = T[] | ({ list?: T[] | null } & PageFacts & Partial<Facts>) | null;

interface Options<T> {
  /** What tells the rows apart: one that is held already doesn't come in again, such as when the pages shift. */
  keyOf: (item: T) => string;
  /** The endpoint's own, for those that tell the end only by a page that isn't full. */
  pageSize?: number;
  /** Nobody has promised that its total counts more than the page: only one that isn't full is the last. */
  countsPage?: boolean;
  /** The platform lists it for people who aren't signed in, too. */
  guests?: boolean;
  /** For what people may not have yet, as in `useScreenData`: what a refusal means as long as no row is known. */
  refused?: 'none';
}

interface State<T, Facts> {
  /** Whose list this is the state of, and which. */
  subject: string;
  items: T[];
  /** What the first page said besides rows: sums, counts. */
  facts?: Partial<Facts> & PageFacts;
  /** Pages that have come, and the rows in them, also those that came twice or have been taken away since. */
  pages: number;
  received: number;
  more: boolean;
  phase: 'loading' | 'ready' | 'failed';
  /** Why the newest answer is missing. */
  message?: string;
  refreshing: boolean;
  loadingMore: boolean;
  /** The next page did not come: there is more than the list shows. */
  incomplete: boolean;
}

export interface PagedListState<T, Facts = object> extends Omit<State<T, Facts>, 'received'> {
  /** All that has come, of which `items` may be a part: other ones of the same are another search or filter on the phone. */
  loaded: unknown;
  /** How many rows have come, of which the screen may show fewer. */
  lookedThrough?: number;
  /** Nothing was asked, since nobody is signed in. */
  signedOut: boolean;
  /** For a pull: begins again with the first page. */
  refresh: () => void;
  /** After a change that isn't known row by row: all that was read stays in its place until it has come anew. */
  renew: () => void;
  /** The next page, or several together. */
  loadMore: (pages?: number) => void;
  /** Changes rows that the user has just changed, before the platform lists them anew; undefined takes one away. */
  change: (change: RowChange<T>) => void;
}

const DEFAULT_PAGE_SIZE = 20;
/** Whoever has read further than this keeps the rows as they were when they come back, until they pull. */
const MOST_PAGES_RENEWED = PAGES_AT_ONCE;
/** A platform that sends the same page for ever isn't asked for ever. */
const MOST_PAGES_WITHOUT_NEWS = 5;

const notYetLoaded = <T, Facts>(subject: string): State<T, Facts> => ({
  subject,
  items: [],
  pages: 0,
  received: 0,
  more: false,
  phase: 'loading',
  refreshing: false,
  loadingMore: false,
  incomplete: false,
});

/**
 * A list that the platform gives page by page, brought up to date each time that the screen comes to the front, also with
 * the app. `load` answers the question that it is given; when that changes, the list starts anew. Draw it with `PagedList`.
 * Answers to a former question, or for a former user, are dropped; a page counts only once it has come.
 */
export function usePagedList<T extends object, Facts = object>(
  load: (page: number) => Promise<ApiResult<Page<T, Facts>>>,
  options: Options<T>,
): PagedListState<T, Facts>;
export function usePagedList<T extends object, Facts, Q extends Query>(
  question: Q,
  load: (query: Q, page: number) => Promise<ApiResult<Page<T, Facts>>>,
  options: Options<T>,
): PagedListState<T, Facts>;
export function usePagedList<T extends object, Facts = object>(
  ...asked: LoadArguments<Options<T>>
): PagedListState<T, Facts> {
  const { question: query, load, options } = parseLoadArguments<Options<T>, ApiResult<Page<T, Facts>>>(asked);
  const { keyOf, pageSize = DEFAULT_PAGE_SIZE, countsPage = false, guests = false, refused } = options!;
  const { isLoading, isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const subject = JSON.stringify([userKey, queryKeyOf(query)]);
  const [kept, setState] = useState<State<T, Facts>>(() => notYetLoaded(subject));
  const state = kept.subject === subject ? kept : notYetLoaded<T, Facts>(subject);
  const mayAsk = guests || (isLoggedIn && !isLoading);
  const lastRun = useRef(0);
  /** The first pages are loading anew: a further one would take their turn, and waits. */
  const renewing = useRef(false);
  /** The run that adds a page. Two calls in one moment, before the state tells, would ask for the same one. */
  const adding = useRef<number>(undefined);
  const renewedAt = useRef(0);
  const changes = useRowChanges<T>();

  const ask = async (page: number): ReturnType<typeof load> => {
    const answer = await load(page);
    return refused && page === 1 && state.items.length === 0 && meansEmptyList(answer) ? { success: true } : answer;
  };

  /** Adds pages to `before`, up to the given one. Nothing when somebody else's answers count now. */
  const fetchPages = async (before: State<T, Facts>, upTo: number) => {
    const run = (lastRun.current += 1);
    let next = before;
    do {
      const first = next.pages + 1;
      // None is asked for beyond the end, where the platform has told it.
      const total = readNumber(next.facts?.total);
      const left = total === null ? PAGES_AT_ONCE : Math.max(1, Math.ceil(total / pageSize) - next.pages);
      const together = Math.min(PAGES_AT_ONCE, left, Math.max(first, upTo) - next.pages);
      const answers = await Promise.all(Array.from({ length: together }, (_, index) => ask(first + index)));
      if (run !== lastRun.current || answers.some(({ requiresLogin }) => requiresLogin)) return undefined;
      for (const { success, data, message } of answers) {
        const counted = readNumber(next.facts?.total);
        const held = { received: next.received, counted, pageSize };
        const isMissing = isPageMissing(Array.isArray(data) ? { list: data } : data, held);
        if (!success || isMissing) return { ...next, message: message || REQUEST_FAILED_MESSAGE, incomplete: true };
        next = withPage(next, data);
        if (!next.more) break;
      }
    } while (next.more && next.pages < upTo);
    return next;
  };

  const withPage = (before: State<T, Facts>, data?: Page<T, Facts>): State<T, Facts> => {
    const { list, ...facts } = Array.isArray(data) ? { list: data } : (data ?? {});
    const rows = readRows(list);
    const items = withoutRepeats([...before.items, ...rows], keyOf);
    const { total, has_more, hasMore } = facts as PageFacts;
    const count = readNumber(total);
    // A number below those that have come counts something else.
    const isCounted = count !== null && count >= items.length;
    const isFull = rows.length >= pageSize;
    const isLeft = isCounted ? items.length < count || (countsPage && isFull) : isFull;
    const more = readFlag(hasMore ?? has_more ?? isLeft);
    return {
      ...before,
      items,
      facts: before.facts ?? (facts as Partial<Facts>),
      pages: before.pages + 1,
      received: before.received + rows.length,
      more: more && rows.length > 0,
      phase: 'ready',
      message: undefined,
      incomplete: false,
    };
  };

  /** Loads the first pages anew, and replaces what is held only when all of them have come. */
  const renew = async (pages: number): Promise<string | undefined> => {
    renewing.current = true;
    renewedAt.current = Date.now();
    changes.forget();
    const renewed = await fetchPages(notYetLoaded(subject), pages);
    if (!renewed) return undefined;
    renewing.current = false;
    setState((old) => {
      if (!renewed.incomplete) return { ...renewed, items: changes.applyTo(renewed.items) };
      const before = old.subject === subject ? old : notYetLoaded<T, Facts>(subject);
      // A new array lets the list see anew whether its end is in sight.
      const items = [...before.items];
      const settled = { ...before, items, refreshing: false, loadingMore: false, message: renewed.message };
      return { ...settled, phase: before.phase === 'ready' ? 'ready' : 'failed' };
    });
    return renewed.message;
  };

  const bringUpToDate = () => {
    // What a sign-in has broken off is made up for, however far somebody has read.
    const isBrokenOff = renewing.current || state.loadingMore;
    if (isBrokenOff || state.pages <= MOST_PAGES_RENEWED) void renew(state.pages);
  };
  const start = useEffectEvent((_subject: string) => bringUpToDate());
  useEffect(() => {
    if (!isScreenVisible || !mayAsk) return undefined;
    const timer = setTimeout(() => start(subject));
    return () => clearTimeout(timer);
  }, [subject, isScreenVisible, mayAsk]);
  useOnAppReturn(() => {
    if (mayAsk && isOlder(renewedAt.current, AWAY_MS)) bringUpToDate();
  });
  useReloadAfterChange(
    () => renewedAt.current,
    () => mayAsk && bringUpToDate(),
  );

  const refresh = () => {
    if (!mayAsk) return;
    const isShown = state.phase === 'ready';
    setState(isShown ? { ...state, refreshing: true, loadingMore: false } : notYetLoaded(subject));
    const origin = { ...createDialogOrigin(), actionName: '刷新列表' };
    void renew(1).then((failure) => failure && isShown && showAlert(origin, '提示', failure));
  };

  const loadMore = (pages = 1) => {
    if (state.phase !== 'ready' || state.loadingMore || renewing.current || !state.more) return;
    if (adding.current === lastRun.current) return;
    setState({ ...state, loadingMore: true, incomplete: false });
    void loadUntilNew(state, pages).then(() => {
      adding.current = undefined;
    });
    adding.current = lastRun.current;
  };

  /** Pages shift while the platform adds rows: one may bring only what is held. */
  const loadUntilNew = async (before: State<T, Facts>, pages: number) => {
    const last = before.pages + MOST_PAGES_WITHOUT_NEWS;
    let next: State<T, Facts> | undefined = before;
    let added: T[];
    do {
      next = await fetchPages(next, next.pages + pages);
      if (!next) return;
      added = next.items.slice(before.items.length);
      if (added.length === 0 && next.pages >= last) next = { ...next, more: false };
    } while (!next.incomplete && next.more && added.length === 0);
    const settled = next;
    // Rows may have been changed or taken away meanwhile.
    setState((old) => ({ ...settled, items: [...old.items, ...added], loadingMore: false }));
  };

  const change = (changeRow: RowChange<T>) => {
    changes.add(changeRow);
    setState((old) => ({ ...old, items: changeRows(old.items, changeRow) }));
  };

  return {
    ...state,
    loaded: state.items,
    lookedThrough: state.items.length,
    signedOut: !guests && !isLoggedIn && !isLoading,
    refresh,
    renew: () => {
      if (mayAsk) void renew(state.pages);
    },
    loadMore,
    change,
  };
}
