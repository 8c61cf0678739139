import { useEffect, useEffectEvent } from 'react';

import { isAfterLastChange, onChangeVisible } from '../api/core/lastChange';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';

/**
 * Asks once more, as soon as what people have just changed surely shows, where the screen in front has asked since then: its
 * answer may be from before. `askedAt` tells when it last did.
 */
export function useReloadAfterChange(askedAt: () => number, ask: () => void): void {
  const isScreenVisible = useIsScreenVisible();
  const onShown = useEffectEvent(() => {
    if (isAfterLastChange(askedAt())) ask();
  });
  useEffect(() => (isScreenVisible ? onChangeVisible(() => onShown()) : undefined), [isScreenVisible]);
}
