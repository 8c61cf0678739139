import { shortHash } from '../../../platform/crypto/shortHash';
import { log } from '../../../platform/log';
import { isOwnAddress } from '../../../platform/objectStorage/objectStorage';
import { isWebAddress } from '../../../platform/otherApps/links';
import { keepDownload, TooLarge } from '../../../platform/storage/localFiles';

const FOLDER = 'chat-media';
const MOST_REMEMBERED = 200;
/** So much comes without being asked for. */
const LARGEST_UNASKED = 20 * 1024 * 1024;

/** Where the media of this run lie on the phone, by their address; the oldest are forgotten, their files stay. */
const known = new Map<string, string>();
const underWay = new Map<string, Promise<string>>();

const tooLarge = new Set<string>();
/** People have pressed them. */
const askedFor = new Set<string>();
const listeners = new Set<() => void>();

function note(url: string, list: Set<string>): void {
  list.add(url);
  for (const listener of listeners) listener();
}

export function subscribeToMedia(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Only what lies with the platform and isn't large comes by itself. */
export const waitsForPress = (url = ''): boolean =>
  isWebAddress(url) && !askedFor.has(url) && (tooLarge.has(url) || !isOwnAddress(url));

export const askForMedium = (url: string): void => note(url, askedFor);

/** A copy of the medium on this phone; the address itself where there is none to be had. */
export async function ensureCachedMedia(url: string, isVideo = false): Promise<string> {
  if (!isWebAddress(url)) return url;
  const there = known.get(url) ?? underWay.get(url);
  if (there) return there;
  const download = keep(url, isVideo).finally(() => underWay.delete(url));
  underWay.set(url, download);
  return download;
}

async function keep(url: string, isVideo: boolean): Promise<string> {
  try {
    const most = askedFor.has(url) ? Infinity : LARGEST_UNASKED;
    const file = await keepDownload(url, FOLDER, `${shortHash(url)}.${getExt(url, isVideo)}`, most);
    if (!file) return url;
    known.set(url, file);
    if (known.size > MOST_REMEMBERED) known.delete(known.keys().next().value!);
    return file;
  } catch (error) {
    if (error instanceof TooLarge) note(url, tooLarge);
    else log.warn(`[chatMediaCache] download failed: ${url.slice(0, 80)}`, error);
    return url;
  }
}

/** The copy, when this run has seen to it already. */
export const getCachedMediaUri = (url: string): string | undefined => known.get(url);

export function getExt(url: string, isVideo: boolean): string {
  const ending = url.split('?')[0]!.split('.').at(-1)!.toLowerCase();
  if (/^[a-z\d]{1,4}$/.test(ending)) return ending;
  return isVideo ? 'mp4' : 'jpg';
}
