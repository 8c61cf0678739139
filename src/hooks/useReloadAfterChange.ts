import { useEffect, useEffectEvent } from 'react';

import { isAfterLastChange, onLastChangeVisible } from '../api/core/lastChange';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/**
 * Reloads the visible screen if it was loaded right after the user's latest change, because the data may not contain
 * that change yet. Waits until the server certainly returns the new data.
 *
 * `getLoadedAt` returns when the screen was last loaded.
 */
export function useReloadAfterChange(getLoadedAt: () => number, reload: () => void): void {
  const isScreenVisible = useIsScreenVisible();
  const onVisible = useEffectEvent(() => {
    if (isAfterLastChange(getLoadedAt())) reload();
  });
  useEffect(() => (isScreenVisible ? onLastChangeVisible(() => onVisible()) : undefined), [isScreenVisible]);
}
