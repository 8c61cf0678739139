import { useEffect, useState } from 'react';

import { log } from '../log';
import { deleteLocalFile } from '../storage/localFiles';
import { filmPicture } from './filmPicture';

interface Size {
  width: number;
  height: number;
}

/**
 * A film's size as people see it. Phones tell it before it is turned, and upright films are often stored lying down. A
 * cover that stands may have been cut from a film that lies, so where the two disagree a picture of the film tells: that
 * is turned. Undefined until it is known.
 */
export function useSeenSize(address: string, stored?: Size, cover = stored): Size | undefined {
  const [turned, setTurned] = useState<Size>();
  const disagree = stored && cover && (stored.width - stored.height) * (cover.width - cover.height) < 0;
  useEffect(() => {
    if (disagree) sizeOfPicture(address).then(setTurned, (error: unknown) => log.warn('读取视频方向失败:', error));
  }, [address, disagree]);
  return disagree ? turned : stored;
}

/** The player offers such pictures, too, but on Android whatever reads the session's token would wait for them. */
async function sizeOfPicture(address: string): Promise<Size> {
  const { path, width, height } = await filmPicture(address);
  await deleteLocalFile(path);
  return { width, height };
}
