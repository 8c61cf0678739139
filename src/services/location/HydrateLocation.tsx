import { useEffect } from 'react';

import { takeOrDo } from '../home/headStart';
import { restorePlace } from './storedPlace';

/** Takes up the place of the last run when the app opens. Draws nothing. */
export function HydrateLocation() {
  useEffect(() => void takeOrDo('stored place', restorePlace), []);
  return null;
}
