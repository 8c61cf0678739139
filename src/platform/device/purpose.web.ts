import { createStore } from 'zustand/vanilla';

import type { Purpose } from './purpose';

/** A browser asks in its own words. */
export const shownPurpose = createStore<Purpose | undefined>(() => undefined);
