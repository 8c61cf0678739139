import { trimmed } from '../../api/core/fields';

/** The mall's pictures come as an address, a list, a record, or any of these as JSON text. */

const ADDRESS = /^https?:\/\//;

/** The first picture of such a value. It need not be one that can be shown. */
export function parseImageUrl(value: unknown): string | undefined {
  const address = addressIn(value);
  if (address) return address;
  const content = contentOf(value);
  if (typeof content !== 'object') return undefined;
  return trimmed(Array.isArray(content) ? pictureIn(content[0]) : pictureIn(content)) || undefined;
}

/** Only whole addresses are shown. */
export const isValidImageUri = (value: unknown): value is string => typeof value === 'string' && ADDRESS.test(value);

/** What a `Picture` shows of such a value. */
export function shownImage(value: unknown): string | undefined {
  const address = parseImageUrl(value);
  return isValidImageUri(address) ? address : undefined;
}

/** Every picture that can be shown, in its order. */
export function parseAllImageUrls(value: unknown): string[] {
  const address = addressIn(value);
  if (address) return [address];
  const content = contentOf(value);
  if (typeof content !== 'object') return [];
  return (Array.isArray(content) ? content : [content])
    .map((each) => String(pictureIn(each) ?? ''))
    .filter(isValidImageUri)
    .map(trimmed);
}

const addressIn = (value: unknown) =>
  typeof value === 'string' && ADDRESS.test(value.trim()) ? value.trim() : undefined;

function contentOf(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

const pictureIn = (value: unknown): unknown => {
  if (typeof value === 'string') return value;
  const { url, image } = (value ?? {}) as Record<string, unknown>;
  return url ?? image;
};
