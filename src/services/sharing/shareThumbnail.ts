import { SHARE_THUMBNAIL_URL } from '../../config/settings';
import { loadable } from '../../platform/storage/loadable';
import { withTimeout } from '../exactlyOnce/withTimeout';

/** What WeChat takes at most, in bytes. */
const SIZE_LIMIT = 32_768;
/** A card without its picture is better than one that nobody waits for. */
const TIME_LIMIT_MS = 5000;

/**
 * The small picture of a shared card, as Base64 text: the given one where it is there in time and small enough, else
 * Lumora's own, else none.
 */
export async function loadShareThumbnail(address = ''): Promise<string> {
  const own = /^https?:\/\//i.test(address.trim()) ? await load(address.trim()) : '';
  return own || load(SHARE_THUMBNAIL_URL);
}

const load = (address: string) => withTimeout(TIME_LIMIT_MS, download(address), '').catch(() => '');

async function download(address: string): Promise<string> {
  const reply = await fetch(loadable(address));
  const bytes = new Uint8Array(await reply.arrayBuffer());
  return !reply.ok || bytes.length > SIZE_LIMIT ? '' : btoa(String.fromCharCode(...bytes));
}
