import { SHARE_THUMBNAIL_URL } from '../../config/settings';
import { upgradeToHttps } from '../../platform/storage/upgradeToHttps';
import { withTimeout } from '../exactlyOnce/withTimeout';

/** WeChat refuses larger thumbnails. */
const MAX_BYTES = 32_768;
/** Sharing without the image is better than letting the user wait longer. */
const DOWNLOAD_TIMEOUT_MS = 5000;

/**
 * Returns the thumbnail of a share card in Base64. If the given image is too slow or too large, returns Lumora's own
 * image. Returns an empty text if that fails, too.
 */
export async function loadShareThumbnail(address = ''): Promise<string> {
  const own = /^https?:\/\//i.test(address.trim()) ? await downloadOrEmpty(address.trim()) : '';
  return own || downloadOrEmpty(SHARE_THUMBNAIL_URL);
}

const downloadOrEmpty = (address: string) => withTimeout(DOWNLOAD_TIMEOUT_MS, download(address), '').catch(() => '');

async function download(address: string): Promise<string> {
  const response = await fetch(upgradeToHttps(address));
  const bytes = new Uint8Array(await response.arrayBuffer());
  return !response.ok || bytes.length > MAX_BYTES ? '' : btoa(String.fromCharCode(...bytes));
}
