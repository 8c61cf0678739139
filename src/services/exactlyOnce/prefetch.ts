/**
 * Prefetched data that is older than this is loaded again. Normally the data is needed sooner, as soon as another
 * request has finished.
 */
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
