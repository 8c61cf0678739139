import type { compressVideo as phone } from './compressVideo';

/** A page sends videos as they are. */
export const compressVideo: typeof phone = undefined;
