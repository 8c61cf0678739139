import { useEffect, useEffectEvent } from 'react';

import { isAfterLastChange, onChangeVisible } from '../api/core/lastChange';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/**
 * Reloads the visible screen once the user's last change is certainly visible on the server. Data that was loaded right
 * after the change may not contain it.
 *
 * `getLoadedAt` returns when the screen was last loaded.
 */
export function useReloadAfterChange(getLoadedAt: () => number, reload: () => void): void {
  const isScreenVisible = useIsScreenVisible();
  const onVisible = useEffectEvent(() => {
    if (isAfterLastChange(getLoadedAt())) reload();
  });
  useEffect(() => (isScreenVisible ? onChangeVisible(() => onVisible()) : undefined), [isScreenVisible]);
}
