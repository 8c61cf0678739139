import { toFileUrl } from '../storage/localFiles';
import { extractFirstFrame } from './extractFirstFrame';

/** Saves the first frame of a local video as an image file, and returns its URL. */
export const createThumbnail = async (address: string): Promise<string> =>
  toFileUrl((await extractFirstFrame(address)).path);
