import type { useDisplayedVideoSize as onPhones } from './useDisplayedVideoSize';

/** Returns the size unchanged: browsers already report the size of a video after its rotation. */
export const useDisplayedVideoSize: typeof onPhones = (_address, stored) => stored;
