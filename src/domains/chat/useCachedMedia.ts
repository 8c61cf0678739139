import { useEffect, useState, useSyncExternalStore } from 'react';

import { createThumbnail } from '../../platform/media/videoThumbnail';
import { isWebUrl } from '../../platform/otherApps/links';
import {
  ensureCachedMedia,
  getCachedMediaUri,
  needsTapToDownload,
  subscribeToDownloadRules,
} from '../../services/chat/media/cachedMedia';
import type { Entry } from '../../services/chat/store/entries';

const useNeedsTap = (uri: string | undefined) =>
  useSyncExternalStore(subscribeToDownloadRules, () => needsTapToDownload(uri));

/**
 * Returns the local copy of an image, and downloads it first if necessary. `needsTap` means that the user has to tap
 * the image before it is downloaded.
 */
export function useCachedImage(uri: string | undefined): { uri?: string; needsTap: boolean } {
  const needsTap = useNeedsTap(uri);
  const [downloaded, setDownloaded] = useState<{ uri: string; copy: string }>();
  useEffect(() => {
    if (!uri || needsTap || !isWebUrl(uri) || getCachedMediaUri(uri)) return undefined;
    let isWanted = true;
    void ensureCachedMedia(uri).then((copy) => isWanted && setDownloaded({ uri, copy }));
    return () => {
      isWanted = false;
    };
  }, [uri, needsTap]);
  if (!uri || needsTap || !isWebUrl(uri)) return { uri: needsTap ? undefined : uri, needsTap };
  return { uri: getCachedMediaUri(uri) ?? (downloaded?.uri === uri ? downloaded.copy : undefined), needsTap };
}

/** Downloads a video before the user opens it, unless it needs a tap. */
export function usePrefetchVideo(uri: string | undefined): void {
  const needsTap = useNeedsTap(uri);
  useEffect(() => {
    if (uri && !needsTap) void ensureCachedMedia(uri, true);
  }, [uri, needsTap]);
}

const isVideoFile = (uri: string) => /\.(mp4|mov|m4v|3gp|webm)(\?|$)/i.test(uri);

/** The first frames of videos that were sent without a cover, by the video's URL. */
const firstFrames = new Map<string, Promise<string | undefined>>();

/**
 * Returns the first frame, or undefined if it can't be read. In that case, the app tries again when the video is shown
 * the next time.
 */
function getFirstFrame(videoUri: string): Promise<string | undefined> {
  const frame = firstFrames.get(videoUri) ?? extractFirstFrame(videoUri).catch(() => void firstFrames.delete(videoUri));
  firstFrames.set(videoUri, frame);
  return frame;
}

/** Reads the first frame from the video's URL. If that fails, downloads the video and reads it from the local copy. */
const extractFirstFrame = (videoUri: string): Promise<string> =>
  createThumbnail(videoUri).catch(async (error: unknown) => {
    const copy = await ensureCachedMedia(videoUri, true);
    if (copy === videoUri) throw error;
    return createThumbnail(copy);
  });

/** Returns the cover that came with the video, or otherwise the video's first frame. */
export function useVideoCover({ videoUri = '', videoSnapshotUri = '' }: Entry): string | undefined {
  const cover = videoSnapshotUri.trim() && !isVideoFile(videoSnapshotUri) ? videoSnapshotUri : undefined;
  const cachedCover = useCachedImage(cover).uri;
  const needsTap = useNeedsTap(videoUri);
  const [frame, setFrame] = useState<{ videoUri: string; uri?: string }>();
  useEffect(() => {
    if (cover || needsTap || !videoUri) return undefined;
    let isWanted = true;
    void getFirstFrame(videoUri).then((uri) => isWanted && setFrame({ videoUri, uri }));
    return () => {
      isWanted = false;
    };
  }, [cover, needsTap, videoUri]);
  return cover ? cachedCover : frame?.videoUri === videoUri ? frame.uri : undefined;
}
