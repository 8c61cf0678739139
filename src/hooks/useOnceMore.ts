import { useEffect, useEffectEvent } from 'react';

import { isSinceLastChange, onChangeShown } from '../api/core/lastChange';
import { useInFront } from '../services/navigation/useInFront';

/**
 * Asks once more, as soon as what people have just changed surely shows, where the screen in front has asked since then: its
 * answer may be from before. `askedAt` tells when it last did.
 */
export function useOnceMore(askedAt: () => number, ask: () => void): void {
  const inFront = useInFront();
  const onShown = useEffectEvent(() => {
    if (isSinceLastChange(askedAt())) ask();
  });
  useEffect(() => (inFront ? onChangeShown(() => onShown()) : undefined), [inFront]);
}
