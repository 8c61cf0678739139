import { useLayoutEffect, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

/** What can't be reached loses the focus, too. */
export function useReach(view: RefObject<ViewInstance | null>, reachable: boolean): void {
  useLayoutEffect(() => {
    (view.current as unknown as HTMLElement).toggleAttribute('inert', !reachable);
  }, [view, reachable]);
}
