const INTERVAL_MS = 1000;

/**
 * Returns a function that runs `work` at most once per second, and always after the last call. Use it to save what the
 * user types: a debounce would save nothing until the user pauses, and all would be lost in a crash.
 */
export function throttle(work: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = () => {
    timer = undefined;
    work();
  };
  return () => void (timer ??= setTimeout(run, INTERVAL_MS));
}
