import { parseIfText, readText, readTexts } from '../../../../api/core/fields';

/** Returns the URLs of photos from a list, a JSON list or a single URL. */
export function parsePhotoUrls(value: unknown): string[] {
  if (Array.isArray(parseIfText(value))) return readTexts(value);
  const url = readText(value);
  return url.startsWith('http') ? [url] : [];
}
