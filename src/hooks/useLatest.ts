import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { queryKeyOf, type Query } from './query';
import { AWAY_MS, isOlder, useOnAppReturn } from './useOnAppReturn';
import { useReloadAfterChange } from './useReloadAfterChange';

/** Does the work; asks `isCurrent` between its steps and stops when a newer run has taken over. */
type Work<T> = (isCurrent: () => boolean) => Promise<T>;

interface Options {
  /** How long the question must stand still. */
  delayMs?: number;
  /** People who come back to the app find the newest: the present result stays until then. */
  renewed?: boolean;
}

/**
 * Keeps what `load` yields in step with the question that it is given; undefined means that there is nothing to load yet.
 * Only the newest run counts, whichever answers first. `latest` stays until the next result.
 */
export function useLatest<T, Q extends Query>(
  query: Q | undefined,
  load: (query: Q, isCurrent: () => boolean) => Promise<T>,
  { delayMs = 0, renewed = false }: Options = {},
) {
  const key = queryKeyOf(query);
  const [found, setFound] = useState<{ key: string; value: T }>();
  const lastRun = useRef(0);
  const startedAt = useRef(0);

  /** Without `work` it answers the question. */
  const run = async (
    work: Work<T> | undefined = query === undefined ? undefined : (isCurrent) => load(query, isCurrent),
  ) => {
    if (!work) return;
    const number = (lastRun.current += 1);
    startedAt.current = Date.now();
    const isCurrent = () => number === lastRun.current;
    const value = await work(isCurrent);
    if (isCurrent() && key !== undefined) setFound({ key, value });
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
  useOnAppReturn(() => void (renewed && isOlder(startedAt.current, AWAY_MS) && run()));
  useReloadAfterChange(
    () => startedAt.current,
    () => void (renewed && run()),
  );

  const retry = () => {
    setFound(undefined);
    void run();
  };

  return {
    latest: found?.value,
    loading: found?.key !== key,
    run,
    /** Starts over after a failure: until the answer comes, it loads as at the first time. */
    retry,
  };
}
