import type { useDisplayedVideoSize as onPhones } from './useDisplayedVideoSize';

/** Browsers report the size after rotation, so it is already right. */
export const useDisplayedVideoSize: typeof onPhones = (_address, stored) => stored;
