import { useEffect, useState } from 'react';

import { log } from '../log';
import { deleteLocalFile } from '../storage/localFiles';
import { extractFirstFrame } from './extractFirstFrame';

interface Size {
  width: number;
  height: number;
}

/**
 * Returns the size of a video as the user sees it, or `undefined` until it is known.
 *
 * Phones report the size before rotation, and upright videos are often stored as wide ones. If the stored size and the
 * cover differ in orientation, the first frame decides: the cover may only be a part of a wide video.
 */
export function useDisplayedVideoSize(address: string, stored?: Size, cover = stored): Size | undefined {
  const [displayedSize, setDisplayedSize] = useState<Size>();
  const isUncertain = stored && cover && (stored.width - stored.height) * (cover.width - cover.height) < 0;
  useEffect(() => {
    if (isUncertain)
      loadFirstFrameSize(address).then(setDisplayedSize, (error: unknown) => log.warn('读取视频方向失败:', error));
  }, [address, isUncertain]);
  return isUncertain ? displayedSize : stored;
}

/**
 * The video player could also return its first frame. But on Android, that would block the thread that reads the
 * session token.
 */
async function loadFirstFrameSize(address: string): Promise<Size> {
  const { path, width, height } = await extractFirstFrame(address);
  await deleteLocalFile(path);
  return { width, height };
}
