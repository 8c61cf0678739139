import { createContext, useContext, useEffect } from 'react';

/** Room for a glyph and its word, above what the phone keeps for itself. */
export const BAR_HEIGHT = 58;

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
