import { createVideoThumbnail } from 'react-native-compressor';

/** The first picture of a video on this phone, as a file. */
export async function videoFrame(address: string): Promise<string> {
  const { path } = await createVideoThumbnail(address);
  return path.startsWith('/') ? `file://${path}` : path;
}
