import { createVideoThumbnail } from 'react-native-compressor';

import { toFileUrl } from '../storage/localFiles';
import { upgradeToHttps } from '../storage/upgradeToHttps';

/** Encodes spaces and Chinese characters in a URL: older iPhones crash if a URL contains them. */
function escapeUrl(address: string): string {
  const { href } = new URL(address);
  return encodeURI(href).replace(/%25(?=[\da-f]{2})/gi, '%');
}

/** Saves the first frame of a video as an image file, and returns its path and size. */
export const saveFirstFrame = async (address: string) =>
  createVideoThumbnail(escapeUrl(toFileUrl(upgradeToHttps(address))));
