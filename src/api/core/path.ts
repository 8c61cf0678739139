/** Stands in a path for an argument that must not be sent; `request` refuses such a path. */
const REFUSED = '\0';

/**
 * One argument within a path. It stays one segment whatever it holds; an empty one, "." and ".." would address
 * another endpoint with the user's token, so the call is refused before it leaves.
 */
export function pathSegment(value: string | number): string {
  const text = String(value ?? '');
  return ['', '.', '..'].includes(text) ? REFUSED : encodeURIComponent(text);
}

export const isRefusedPath = (path: string) => path.includes(REFUSED);
