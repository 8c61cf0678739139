import { Platform } from 'react-native';
import { Video } from 'react-native-compressor';

const LONGER_SIDE = 1280;

/** Yields a smaller copy. Only Android needs it: other phones hand out videos that are compressed already. */
export const compressVideo =
  Platform.OS === 'android'
    ? (address: string): Promise<string> =>
        Video.compress(address, { compressionMethod: 'auto', maxSize: LONGER_SIDE, minimumFileSizeForCompress: 0 })
    : undefined;
