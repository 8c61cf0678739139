import { createVideoThumbnail } from 'react-native-compressor';

import { loadable } from '../storage/loadable';
import { fileAddress } from '../storage/localFiles';

/** The first picture of a video on this phone, as a file. */
export async function videoFrame(address: string): Promise<string> {
  return fileAddress((await createVideoThumbnail(loadable(address))).path);
}
