import { trimmed } from '../../api/core/fields';

/** The mall sends images as a URL, a list, an object, or any of these as JSON text. */

const URL_START = /^https?:\/\//;

/** Returns the first image in a product's image field. It may be a relative path that can't be shown. */
export function parseImageUrl(value: unknown): string | undefined {
  const address = readUrl(value);
  if (address) return address;
  const content = parseContent(value);
  if (typeof content !== 'object') return undefined;
  return trimmed(Array.isArray(content) ? readImageField(content[0]) : readImageField(content)) || undefined;
}

/** Returns whether the value is an absolute URL. */
export const isValidImageUri = (value: unknown): value is string => typeof value === 'string' && URL_START.test(value);

/** Returns the first image in a product's image field, or undefined if it can't be shown. */
export function getDisplayableImageUrl(value: unknown): string | undefined {
  const address = parseImageUrl(value);
  return isValidImageUri(address) ? address : undefined;
}

/** Returns all images that can be shown. */
export function parseAllImageUrls(value: unknown): string[] {
  const address = readUrl(value);
  if (address) return [address];
  const content = parseContent(value);
  if (typeof content !== 'object') return [];
  return (Array.isArray(content) ? content : [content])
    .map((each) => String(readImageField(each) ?? ''))
    .filter(isValidImageUri)
    .map(trimmed);
}

const readUrl = (value: unknown) =>
  typeof value === 'string' && URL_START.test(value.trim()) ? value.trim() : undefined;

function parseContent(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

const readImageField = (value: unknown): unknown => {
  if (typeof value === 'string') return value;
  const { url, image } = (value ?? {}) as Record<string, unknown>;
  return url ?? image;
};
