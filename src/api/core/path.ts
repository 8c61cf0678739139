/** Marks a path that must not be used. `sendRequest` refuses it. */
const INVALID_SEGMENT = '\0';

/**
 * Encodes a value for a URL path, so that it stays a single segment.
 *
 * An empty value, "." and ".." would lead to another endpoint. Requests with such a path are never sent.
 */
export function pathSegment(value: string | number): string {
  const text = String(value ?? '');
  return ['', '.', '..'].includes(text) ? INVALID_SEGMENT : encodeURIComponent(text);
}

export const hasInvalidSegment = (path: string) => path.includes(INVALID_SEGMENT);
