import { toFileUrl } from '../storage/localFiles';
import { saveFirstFrame } from './saveFirstFrame';

/** Saves the first frame of a local video as an image file, and returns its URL. */
export const createThumbnail = async (address: string): Promise<string> =>
  toFileUrl((await saveFirstFrame(address)).path);
