import { createVideoThumbnail } from 'react-native-compressor';

import { loadable } from '../storage/loadable';
import { fileAddress } from '../storage/localFiles';

/** An older iPhone ends the app over an address with a blank or Chinese in it, whoever has written that. */
function escaped(address: string): string {
  const { href } = new URL(address);
  return encodeURI(href).replace(/%25(?=[\da-f]{2})/gi, '%');
}

/** The first picture of a film, as a file, with its size. */
export const filmPicture = async (address: string) => createVideoThumbnail(escaped(fileAddress(loadable(address))));
