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

const useWaits = (uri: string | undefined) =>
  useSyncExternalStore(subscribeToDownloadRules, () => needsTapToDownload(uri));

/** The phone's own copy of a picture, made when it is first shown; some are only shown when people ask for them. */
export function usePicture(uri: string | undefined): { uri?: string; waits: boolean } {
  const waits = useWaits(uri);
  const [kept, setKept] = useState<{ uri: string; copy: string }>();
  useEffect(() => {
    if (!uri || waits || !isWebUrl(uri) || getCachedMediaUri(uri)) return undefined;
    let isWanted = true;
    void ensureCachedMedia(uri).then((copy) => isWanted && setKept({ uri, copy }));
    return () => {
      isWanted = false;
    };
  }, [uri, waits]);
  if (!uri || waits || !isWebUrl(uri)) return { uri: waits ? undefined : uri, waits };
  return { uri: getCachedMediaUri(uri) ?? (kept?.uri === uri ? kept.copy : undefined), waits };
}

/** The phone's own copy of a video, there before anybody presses it. */
export function useFetchedAhead(uri: string | undefined): void {
  const waits = useWaits(uri);
  useEffect(() => {
    if (uri && !waits) void ensureCachedMedia(uri, true);
  }, [uri, waits]);
}

const isVideoFile = (uri: string) => /\.(mp4|mov|m4v|3gp|webm)(\?|$)/i.test(uri);

/** The first pictures of videos that came without one, by address. */
const frames = new Map<string, Promise<string | undefined>>();

/** One that could not be made is tried again when the video is next shown. */
function frameOf(videoUri: string): Promise<string | undefined> {
  const frame = frames.get(videoUri) ?? makeFrame(videoUri).catch(() => void frames.delete(videoUri));
  frames.set(videoUri, frame);
  return frame;
}

/** What could not be read where it lies is read from the phone's own copy. */
const makeFrame = (videoUri: string): Promise<string> =>
  createThumbnail(videoUri).catch(async (error: unknown) => {
    const copy = await ensureCachedMedia(videoUri, true);
    if (copy === videoUri) throw error;
    return createThumbnail(copy);
  });

/** What its sender gave it, else its first picture. */
export function useCover({ videoUri = '', videoSnapshotUri = '' }: Entry): string | undefined {
  const given = videoSnapshotUri.trim() && !isVideoFile(videoSnapshotUri) ? videoSnapshotUri : undefined;
  const kept = usePicture(given).uri;
  const waits = useWaits(videoUri);
  const [frame, setFrame] = useState<{ videoUri: string; uri?: string }>();
  useEffect(() => {
    if (given || waits || !videoUri) return undefined;
    let isWanted = true;
    void frameOf(videoUri).then((uri) => isWanted && setFrame({ videoUri, uri }));
    return () => {
      isWanted = false;
    };
  }, [given, waits, videoUri]);
  return given ? kept : frame?.videoUri === videoUri ? frame.uri : undefined;
}
