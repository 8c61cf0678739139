import { useEffect } from 'react';

import { takeOrDo } from '../home/headStart';
import { subscribeToSession } from '../session/session';
import { claimPlace } from './placeOwner';
import { restorePlace } from './storedPlace';

/** Takes up the place of the last run when the app opens, for its owner. Draws nothing. */
export function HydrateLocation() {
  useEffect(() => {
    const restored = takeOrDo('stored place', restorePlace);
    const claim = () => void restored.then(claimPlace);
    claim();
    return subscribeToSession(claim);
  }, []);
  return null;
}
