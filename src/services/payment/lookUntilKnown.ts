import { untilInFront } from '../../platform/device/untilInFront';

export const OFFLINE_PAY_POLL_INTERVAL_MS = 2000;
export const OFFLINE_PAY_POLL_MAX_ATTEMPTS = 45;

interface Patience {
  /** Asked before each question: the wait ends as soon as it says no. */
  isWaiting: () => boolean;
  intervalMs?: number;
  mostQuestions?: number;
}

/**
 * Asks how a payment stands until `look` yields something, nobody waits any more, or the questions are used up; the last
 * two yield nothing. It rests while people are in the other app.
 */
export async function lookUntilKnown<T>(
  look: () => Promise<T | undefined>,
  { isWaiting, intervalMs = OFFLINE_PAY_POLL_INTERVAL_MS, mostQuestions = OFFLINE_PAY_POLL_MAX_ATTEMPTS }: Patience,
): Promise<T | undefined> {
  for (let asked = 0; asked < mostQuestions; asked += 1) {
    if (asked > 0) await pause(intervalMs);
    // Nobody is there to be told, and an hour in the other app must not use up the questions.
    await untilInFront();
    if (!isWaiting()) return undefined;
    const known = await look();
    if (known !== undefined) return known;
  }
  return undefined;
}

export const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
