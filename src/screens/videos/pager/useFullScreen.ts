import { useEffect, useState } from 'react';

import { useHiddenTabBar } from '../../../components/navigation/tabBar';

const HIDES_AFTER_MS = 5000;

/** The tab bar leaves the film alone after a while, or with the first swipe, and comes back with further videos. */
export function useFullScreen(length: number) {
  const [turn, setTurn] = useState(0);
  const subject = `${length} ${turn}`;
  const [fullFor, setFullFor] = useState<string>();

  useEffect(() => {
    if (length === 0) return undefined;
    const timer = setTimeout(() => setFullFor(subject), HIDES_AFTER_MS);
    return () => clearTimeout(timer);
  }, [length, subject]);

  const isFull = fullFor === subject;
  const hasBar = useHiddenTabBar(isFull);
  return { isFull, hasBar, enter: () => setFullFor(subject), exit: () => setTurn(turn + 1) };
}
