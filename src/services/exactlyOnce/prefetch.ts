/** The other request should be finished by then. Older data is loaded again. */
const MAX_AGE_MS = 10_000;

/**
 * Starts to load data that is needed only after another request. The returned function gives this data, or loads it
 * again if it is too old, for example because the user had to answer a dialog first.
 */
export function prefetch<T>(load: () => Promise<T>): () => Promise<T> {
  const loadedAt = Date.now();
  const result = load();
  return () => (Math.abs(Date.now() - loadedAt) < MAX_AGE_MS ? result : load());
}
