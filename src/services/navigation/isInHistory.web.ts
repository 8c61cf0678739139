import { useEffect, useState } from 'react';

import { rootNavigationRef } from './rootNavigationRef';

/**
 * Whether the browser has a step for the stack inside this screen. What opens before that is none of its own, and "back"
 * would then leave out a page, or the app.
 */
export function useIsInHistory(): boolean {
  const [isInHistory, setIsInHistory] = useState(false);
  useEffect(
    () =>
      rootNavigationRef.addListener('state', () => {
        // The history hears of it at the same time, and writes it down in a moment.
        if (rootNavigationRef.getRootState()?.routes.at(-1)?.state) setTimeout(() => setIsInHistory(true));
      }),
    [],
  );
  return isInHistory;
}
