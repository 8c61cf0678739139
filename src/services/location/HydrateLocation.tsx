import { useEffect } from 'react';

import { restorePlace } from './storedPlace';

/** Takes up the place of the last run when the app opens. Draws nothing. */
export function HydrateLocation() {
  useEffect(() => void restorePlace(), []);
  return null;
}
