import { useState } from 'react';

import { useInFront } from '../../../services/navigation/useInFront';

/** How often people have come back to this screen from another one. */
export function useReturns(): number {
  const inFront = useInFront();
  const [wasInFront, setWasInFront] = useState(inFront);
  const [returns, setReturns] = useState(0);
  if (inFront !== wasInFront) {
    setWasInFront(inFront);
    if (inFront) setReturns(returns + 1);
  }
  return returns;
}
