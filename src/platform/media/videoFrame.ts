import { fileAddress } from '../storage/localFiles';
import { filmPicture } from './filmPicture';

/** The first picture of a video on this phone, as a file. */
export const videoFrame = async (address: string): Promise<string> => fileAddress((await filmPicture(address)).path);
