import { useState } from 'react';

import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';

/** How often people have come back to this screen from another one. */
export function useReturns(): number {
  const isScreenVisible = useIsScreenVisible();
  const [wasInFront, setWasInFront] = useState(isScreenVisible);
  const [returns, setReturns] = useState(0);
  if (isScreenVisible !== wasInFront) {
    setWasInFront(isScreenVisible);
    if (isScreenVisible) setReturns(returns + 1);
  }
  return returns;
}
