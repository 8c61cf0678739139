import { useSyncExternalStore } from 'react';

import { isAppInForeground, onBackground, onForeground } from './foreground';

function subscribe(listener: () => void): () => void {
  const stops = [onForeground(listener), onBackground(listener)];
  return () => stops.forEach((stop) => stop());
}

/** Whether the app is in the foreground, whichever of its screens is visible. */
export const useIsAppInForeground = (): boolean => useSyncExternalStore(subscribe, isAppInForeground);
