import { useEffect, useState } from 'react';

import { useHideTabBar } from '../../../components/navigation/tabBar';
import { useIsTabBarFocused } from '../../../platform/view/useIsTabBarFocused';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useReturns } from './useReturns';

const HIDES_AFTER_MS = 5000;

/**
 * The tab bar leaves the film alone after a while, or with the first swipe, and comes back with further videos. Whoever
 * stands on it keeps it.
 */
export function useFullScreen(length: number) {
  const isScreenVisible = useIsScreenVisible();
  // Whoever comes back finds their way on.
  const returns = useReturns();
  const [turn, setTurn] = useState(0);
  const subject = `${length} ${turn} ${returns}`;
  const [fullFor, setFullFor] = useState<string>();

  useEffect(() => {
    if (length === 0 || !isScreenVisible) return undefined;
    const timer = setTimeout(() => setFullFor(subject), HIDES_AFTER_MS);
    return () => clearTimeout(timer);
  }, [length, isScreenVisible, subject]);

  const onTabs = useIsTabBarFocused();
  const isFull = fullFor === subject && !onTabs;
  const hasBar = useHideTabBar(isFull);
  return { isFull, hasBar, enter: () => setFullFor(subject), exit: () => setTurn(turn + 1) };
}
