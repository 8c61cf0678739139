import { createContext, useContext, useEffect } from 'react';
import { useWindowDimensions } from 'react-native';

import { MAX_TEXT_SCALE } from '../../hooks/useScreenSize';
import { typography } from '../tokens';

/**
 * Returns the height of the tab bar without the phone's safe area. The bar is higher if the user has set a larger font
 * size.
 */
export function useTabBarHeight(): number {
  const { fontScale } = useWindowDimensions();
  return 58 + typography.caption.lineHeight * (Math.min(fontScale, MAX_TEXT_SCALE) - 1);
}

export const HideTabBarContext = createContext<((hidden: boolean) => void) | undefined>(undefined);

/**
 * Hides the tab bar while `hidden` is true, for a page that extends behind the bar. Returns false if there is no tab
 * bar.
 */
export function useHideTabBar(hidden: boolean): boolean {
  const hide = useContext(HideTabBarContext);
  useEffect(() => {
    hide?.(hidden);
    return () => hide?.(false);
  }, [hide, hidden]);
  return hide !== undefined;
}
