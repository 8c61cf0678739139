import { useEffect } from 'react';

import { takeEarlyOrStart } from '../home/earlyTasks';
import { subscribeToSession } from '../session/session';
import { hideOrRestoreUserAddress } from './placeOwner';
import { restorePlace } from './storedPlace';

/** Restores the last place when the app opens. When the user signs out, hides their exact address. Renders nothing. */
export function HydrateLocation() {
  useEffect(() => {
    const restored = takeEarlyOrStart('stored place', restorePlace);
    const syncPlace = () => void restored.then(hideOrRestoreUserAddress);
    syncPlace();
    return subscribeToSession(syncPlace);
  }, []);
  return null;
}
