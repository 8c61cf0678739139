import { useEffect, useState } from 'react';

import { rootNavigationRef } from './rootNavigationRef';

/**
 * Whether the browser's history has a step for the stack inside this screen. Wait for it before you open a screen in
 * the stack. Otherwise that screen gets no step of its own, and "back" skips a page or leaves the app.
 */
export function useIsStackInHistory(): boolean {
  const [isInHistory, setIsInHistory] = useState(false);
  useEffect(
    () =>
      rootNavigationRef.addListener('state', () => {
        // The browser's history handles the same event, but adds the step a moment later.
        if (rootNavigationRef.getRootState()?.routes.at(-1)?.state) setTimeout(() => setIsInHistory(true));
      }),
    [],
  );
  return isInHistory;
}
