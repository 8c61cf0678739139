import { createContext, useContext, useEffect } from 'react';
import { useWindowDimensions } from 'react-native';

import { GROWTH } from '../../hooks/useScreenSize';
import { typography } from '../tokens';

/** Room for a glyph and its word, above what the phone keeps for itself. Larger words need more of it. */
export function useBarHeight(): number {
  const { fontScale } = useWindowDimensions();
  return 58 + typography.caption.lineHeight * (Math.min(fontScale, GROWTH) - 1);
}

export const HideBarContext = createContext<((hidden: boolean) => void) | undefined>(undefined);

/** For a page that lies under the tab bar: takes the bar away while `hidden`. False where there is none. */
export function useHiddenTabBar(hidden: boolean): boolean {
  const hide = useContext(HideBarContext);
  useEffect(() => {
    hide?.(hidden);
    return () => hide?.(false);
  }, [hide, hidden]);
  return hide !== undefined;
}
