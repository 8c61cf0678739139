import type { compressVideo as phone } from './compressVideo';

/** `undefined` in browsers, where videos are uploaded unchanged. */
export const compressVideo: typeof phone = undefined;
