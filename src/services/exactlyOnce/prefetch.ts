/** People wait no longer for what is asked at the same time. */
const GOOD_FOR_MS = 10_000;

/**
 * Asks already now what will be needed after another answer. Whoever takes it later, such as after a question to people,
 * gets a newer one.
 */
export function prefetch<T>(ask: () => Promise<T>): () => Promise<T> {
  const askedAt = Date.now();
  const answer = ask();
  return () => (Math.abs(Date.now() - askedAt) < GOOD_FOR_MS ? answer : ask());
}
