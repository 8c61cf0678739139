import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { queryKeyOf, type Query } from './query';
import { isOlderThan, MIN_RELOAD_AGE_MS, useOnAppReturn } from './useOnAppReturn';
import { useReloadAfterChange } from './useReloadAfterChange';

/**
 * Async work that should call `isCurrent` after each step. If this returns false, the work should stop: a newer run has
 * started, the query has changed, or the component was unmounted.
 */
type Task<T> = (isCurrent: () => boolean) => Promise<T>;

interface Options {
  /** How long the query must stay unchanged before `load` is called. Use it for text that the user types. */
  delayMs?: number;
  /**
   * Also load when the user returns to the app, and once more if the result was requested right after a change on the
   * server: it may lack this change. The old result stays visible meanwhile.
   */
  autoReload?: boolean;
}

/**
 * Loads a result each time the query changes, and ignores late results of older queries. An undefined query loads
 * nothing. `data` keeps the previous result until the next one arrives.
 */
export function useLatestResult<T, Q extends Query>(
  query: Q | undefined,
  load: (query: Q, isCurrent: () => boolean) => Promise<T>,
  { delayMs = 0, autoReload = false }: Options = {},
) {
  const key = queryKeyOf(query);
  const [result, setResult] = useState<{ key: string; value: T }>();
  const lastRun = useRef(0);
  const startedAt = useRef(0);

  /** Runs the given task, or loads the current query again. */
  const run = async (
    task: Task<T> | undefined = query === undefined ? undefined : (isCurrent) => load(query, isCurrent),
  ) => {
    if (!task) return;
    const number = (lastRun.current += 1);
    startedAt.current = Date.now();
    const isCurrent = () => number === lastRun.current;
    const value = await task(isCurrent);
    if (isCurrent() && key !== undefined) setResult({ key, value });
  };
  const start = useEffectEvent((_key: string) => void run());

  useEffect(() => {
    if (key === undefined) return undefined;
    const timer = setTimeout(() => start(key), delayMs);
    return () => {
      clearTimeout(timer);
      lastRun.current += 1;
    };
  }, [key, delayMs]);
  useOnAppReturn(() => void (autoReload && isOlderThan(startedAt.current, MIN_RELOAD_AGE_MS) && run()));
  useReloadAfterChange(
    () => startedAt.current,
    () => void (autoReload && run()),
  );

  const reload = () => {
    setResult(undefined);
    void run();
  };

  return {
    data: result?.value,
    isLoading: result?.key !== key,
    run,
    /** Removes the failed result and loads again, so that the screen shows its loading state. */
    reload,
  };
}
