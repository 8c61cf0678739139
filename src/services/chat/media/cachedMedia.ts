import { shortHash } from '../../../platform/crypto/shortHash';
import { log } from '../../../platform/log';
import { isTrustedServerUrl } from '../../../platform/objectStorage/objectStorage';
import { isWebUrl } from '../../../platform/otherApps/links';
import { downloadToCache, FileTooLargeError } from '../../../platform/storage/localFiles';

const FOLDER = 'chat-media';
const MAX_REMEMBERED = 200;
/** Larger files are downloaded only after a tap. */
const MAX_AUTOMATIC_BYTES = 20 * 1024 * 1024;

/**
 * Local paths of the files that were downloaded in this run, by URL. The oldest entries are removed, but their files
 * stay on the phone.
 */
const localCopies = new Map<string, string>();
const pendingDownloads = new Map<string, Promise<string>>();

const tooLarge = new Set<string>();
/** URLs of the media that the user has tapped. */
const allowedByUser = new Set<string>();
const listeners = new Set<() => void>();

function addAndNotify(url: string, list: Set<string>): void {
  list.add(url);
  for (const listener of listeners) listener();
}

/** Calls the listener when `needsTapToDownload` may return another value. */
export function subscribeToDownloadRules(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * Returns whether the user must tap the image or video before it is downloaded. That is the case for large files, and
 * for files that aren't on the app's own servers.
 */
export const needsTapToDownload = (url = ''): boolean =>
  isWebUrl(url) && !allowedByUser.has(url) && (tooLarge.has(url) || !isTrustedServerUrl(url));

export const allowDownload = (url: string): void => addAndNotify(url, allowedByUser);

/**
 * Downloads the file and returns its local path. Returns the URL itself if the download fails or the file is too large.
 */
export async function ensureCachedMedia(url: string, isVideo = false): Promise<string> {
  if (!isWebUrl(url)) return url;
  const existing = localCopies.get(url) ?? pendingDownloads.get(url);
  if (existing) return existing;
  const download = downloadMedia(url, isVideo).finally(() => pendingDownloads.delete(url));
  pendingDownloads.set(url, download);
  return download;
}

async function downloadMedia(url: string, isVideo: boolean): Promise<string> {
  try {
    const maxBytes = allowedByUser.has(url) ? Infinity : MAX_AUTOMATIC_BYTES;
    const file = await downloadToCache(url, FOLDER, `${shortHash(url)}.${getExt(url, isVideo)}`, maxBytes);
    if (!file) return url;
    localCopies.set(url, file);
    if (localCopies.size > MAX_REMEMBERED) localCopies.delete(localCopies.keys().next().value!);
    return file;
  } catch (error) {
    if (error instanceof FileTooLargeError) addAndNotify(url, tooLarge);
    else log.warn(`[chatMediaCache] download failed: ${url.slice(0, 80)}`, error);
    return url;
  }
}

/** Returns the local path, or undefined if the file wasn't downloaded in this run. */
export const getCachedMediaUri = (url: string): string | undefined => localCopies.get(url);

export function getExt(url: string, isVideo: boolean): string {
  const ending = url.split('?')[0]!.split('.').at(-1)!.toLowerCase();
  if (/^[a-z\d]{1,4}$/.test(ending)) return ending;
  return isVideo ? 'mp4' : 'jpg';
}
