import { useState } from 'react';

import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';

/** Returns how often the user has come back to this screen from another one. */
export function useReturnCount(): number {
  const isScreenVisible = useIsScreenVisible();
  const [wasVisible, setWasVisible] = useState(isScreenVisible);
  const [returnCount, setReturnCount] = useState(0);
  if (isScreenVisible !== wasVisible) {
    setWasVisible(isScreenVisible);
    if (isScreenVisible) setReturnCount(returnCount + 1);
  }
  return returnCount;
}
