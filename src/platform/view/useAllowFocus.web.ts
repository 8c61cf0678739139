import { useLayoutEffect, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

/**
 * Sets whether keyboard and screen reader can reach the content of a view. If they can't, the content also loses the
 * focus.
 */
export function useAllowFocus(view: RefObject<ViewInstance | null>, isAllowed: boolean): void {
  useLayoutEffect(() => {
    (view.current as unknown as HTMLElement).toggleAttribute('inert', !isAllowed);
  }, [view, isAllowed]);
}
