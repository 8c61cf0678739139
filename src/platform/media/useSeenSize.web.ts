import type { useSeenSize as onPhones } from './useSeenSize';

/** Browsers have turned it already. */
export const useSeenSize: typeof onPhones = (_address, stored) => stored;
