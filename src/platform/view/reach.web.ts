import { useLayoutEffect, type RefObject } from 'react';
import type { View } from 'react-native';

/** What can't be reached loses the focus, too. */
export function useReach(view: RefObject<View | null>, reachable: boolean): void {
  useLayoutEffect(() => {
    (view.current as unknown as HTMLElement).toggleAttribute('inert', !reachable);
  }, [view, reachable]);
}
