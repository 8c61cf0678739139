import type { compressVideo as phone } from './compressVideo';

/** Not defined in browsers: they upload videos unchanged. */
export const compressVideo: typeof phone = undefined;
