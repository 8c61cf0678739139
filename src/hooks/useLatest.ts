import { useEffect, useEffectEvent, useRef, useState } from 'react';

/** Does the work; asks `isCurrent` between its steps and stops when a newer run has taken over. */
type Load<T> = (isCurrent: () => boolean) => Promise<T>;

/**
 * Keeps what `load` yields in step with `key`, which names everything that it depends on; undefined means that there
 * is nothing to load yet. Only the newest run counts, whichever answers first. `latest` stays until the next result.
 */
export function useLatest<T>(key: string | undefined, load: Load<T>, delayMs = 0) {
  const [found, setFound] = useState<{ key: string; value: T }>();
  const lastRun = useRef(0);

  const run = async (loadNow = load) => {
    const number = (lastRun.current += 1);
    const isCurrent = () => number === lastRun.current;
    const value = await loadNow(isCurrent);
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
