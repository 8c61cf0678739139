import type { uprightSize as imported } from './uprightSize';

/** Browsers have turned it already. */
export const uprightSize: typeof imported = (film) => film;
