import { useEffect, useState } from 'react';

const TIMEOUT_MS = 1000;

/**
 * Returns whether loaded content must still wait for other data, because this data would move or change the content if
 * it arrived later. The content waits for one second at most.
 */
export function useBriefWait(isContentLoaded: boolean, isOtherDataLoading: boolean): boolean {
  const [isTimedOut, setTimedOut] = useState(false);
  useEffect(() => {
    if (!isContentLoaded) return undefined;
    const timer = setTimeout(() => setTimedOut(true), TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [isContentLoaded]);
  return isOtherDataLoading && !isTimedOut;
}
