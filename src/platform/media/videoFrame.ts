import { createVideoThumbnail } from 'react-native-compressor';

import { fileAddress } from '../storage/localFiles';

/** The first picture of a video on this phone, as a file. */
export async function videoFrame(address: string): Promise<string> {
  return fileAddress((await createVideoThumbnail(address)).path);
}
