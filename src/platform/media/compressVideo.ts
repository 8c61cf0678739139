import { Platform } from 'react-native';
import { Video } from 'react-native-compressor';

const MAX_SIDE_PX = 1280;

/**
 * Returns the path of a smaller copy of the video. `undefined` on iPhones, which compress a video when the user picks
 * it.
 */
export const compressVideo =
  Platform.OS === 'android'
    ? (address: string): Promise<string> =>
        Video.compress(address, { compressionMethod: 'auto', maxSize: MAX_SIDE_PX, minimumFileSizeForCompress: 0 })
    : undefined;
