import { useSyncExternalStore } from 'react';

import { isInFront, onBackground, onForeground } from './foreground';

function subscribe(listener: () => void): () => void {
  const stops = [onForeground(listener), onBackground(listener)];
  return () => stops.forEach((stop) => stop());
}

/** Whether people see the app, whichever screen that shows. */
export const useAppInFront = (): boolean => useSyncExternalStore(subscribe, isInFront);
