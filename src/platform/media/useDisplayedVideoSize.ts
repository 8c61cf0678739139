import { useEffect, useState } from 'react';

import { log } from '../log';
import { deleteLocalFile } from '../storage/localFiles';
import { saveFirstFrame } from './saveFirstFrame';

interface Size {
  width: number;
  height: number;
}

/**
 * Returns the size of a video as the user sees it, or `undefined` until it is known.
 *
 * An upright video is often stored as a wide one that the player rotates, and phones report its size before the
 * rotation. So if only one of `stored` and `cover` is upright, the first frame of the video decides. The cover isn't
 * reliable: it may show only a part of a wide video.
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
 * Returns the size of the video's first frame. Doesn't use the video player for this: on Android, that would block the
 * thread that reads the session token.
 */
async function loadFirstFrameSize(address: string): Promise<Size> {
  const { path, width, height } = await saveFirstFrame(address);
  await deleteLocalFile(path);
  return { width, height };
}
