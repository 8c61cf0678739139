/**
 * Pauses before each check whether a request has changed anything. If the connection was cut off, the server may still
 * be working on the request, and show the change a moment later.
 */
const PAUSES_MS = [0, 1000, 3000];

/**
 * Calls `load` after each pause until `isEnd` accepts the result. Returns the last result, even if `isEnd` has never
 * accepted one.
 */
export async function pollUntil<Seen>(
  load: () => Promise<Seen>,
  isEnd: (seen: Seen) => boolean,
  pausesMs = PAUSES_MS,
): Promise<Seen> {
  const [pauseMs = 0, ...laterPausesMs] = pausesMs;
  if (pauseMs > 0) await new Promise((resolve) => setTimeout(resolve, pauseMs));
  const value = await load();
  return laterPausesMs.length === 0 || isEnd(value) ? value : pollUntil(load, isEnd, laterPausesMs);
}
