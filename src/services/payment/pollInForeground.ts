import { waitForForeground } from '../../platform/device/waitForForeground';

export const OFFLINE_PAY_POLL_INTERVAL_MS = 2000;
export const OFFLINE_PAY_POLL_MAX_ATTEMPTS = 45;

interface PollOptions {
  /** Called before each attempt. Polling stops when this returns false. */
  isWaiting: () => boolean;
  intervalMs?: number;
  maxAttempts?: number;
}

/**
 * Calls `load` until it returns a value, and pauses while the app is in the background. Returns undefined if
 * `isWaiting` returns false or all attempts are used up.
 */
export async function pollInForeground<T>(
  load: () => Promise<T | undefined>,
  { isWaiting, intervalMs = OFFLINE_PAY_POLL_INTERVAL_MS, maxAttempts = OFFLINE_PAY_POLL_MAX_ATTEMPTS }: PollOptions,
): Promise<T | undefined> {
  for (let attempts = 0; attempts < maxAttempts; attempts += 1) {
    if (attempts > 0) await pause(intervalMs);
    // Don't poll in the background: nobody reads the result there, and an hour in the other app would use up all
    // attempts.
    await waitForForeground();
    if (!isWaiting()) return undefined;
    const result = await load();
    if (result !== undefined) return result;
  }
  return undefined;
}

export const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
