import { useEffect, useState } from 'react';

import { useHideTabBar } from '../../../components/navigation/tabBar';
import { useIsTabBarFocused } from '../../../platform/view/useIsTabBarFocused';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useReturnCount } from './useReturnCount';

const HIDE_TAB_BAR_AFTER_MS = 5000;

/**
 * Hides the tab bar after some seconds or with the first swipe, so that the video fills the screen. The bar stays while
 * a keyboard user has focused it, and comes back when more videos are loaded.
 */
export function useAutoHideTabBar(videoCount: number) {
  const isScreenVisible = useIsScreenVisible();
  // When the user comes back to this screen, the tab bar appears again.
  const returnCount = useReturnCount();
  const [exitCount, setExitCount] = useState(0);
  const barKey = `${videoCount} ${exitCount} ${returnCount}`;
  const [hiddenForKey, setHiddenForKey] = useState<string>();

  useEffect(() => {
    if (videoCount === 0 || !isScreenVisible) return undefined;
    const timer = setTimeout(() => setHiddenForKey(barKey), HIDE_TAB_BAR_AFTER_MS);
    return () => clearTimeout(timer);
  }, [videoCount, isScreenVisible, barKey]);

  const isTabBarFocused = useIsTabBarFocused();
  const isFull = hiddenForKey === barKey && !isTabBarFocused;
  const hasTabBar = useHideTabBar(isFull);
  return {
    isFull,
    hasTabBar,
    hideTabBar: () => setHiddenForKey(barKey),
    showTabBar: () => setExitCount(exitCount + 1),
  };
}
