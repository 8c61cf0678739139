import type { ApiResult } from '../../api/core/ApiResult';

export interface PollOptions {
  intervalMs?: number;
  maxAttempts?: number;
  /** Another app has just been opened: nobody has paid yet. */
  pauseFirst?: boolean;
  /** Asked before each try: the poll ends without an outcome as soon as it says no. */
  isWaiting?: () => boolean;
}

/**
 * Asks how a payment stands until `read` finds an outcome in an answer; undefined when the tries are used up. What
 * isn't answered counts as a try.
 */
export async function pollPayment<Answer, Outcome>(
  ask: () => Promise<ApiResult<Answer>>,
  read: (answer: Answer) => Outcome | undefined,
  { intervalMs = 2000, maxAttempts = 45, pauseFirst = false, isWaiting = () => true }: PollOptions = {},
): Promise<Outcome | undefined> {
  for (let attempt = 0; attempt < maxAttempts; attempt += 1) {
    if (pauseFirst || attempt > 0) await new Promise((resolve) => setTimeout(resolve, intervalMs));
    if (!isWaiting()) return undefined;
    const { success, data, requiresLogin } = await ask();
    // Each refusal opens the sign-in: one is enough.
    if (requiresLogin) return undefined;
    const outcome = success && data ? read(data) : undefined;
    if (outcome !== undefined) return outcome;
  }
  return undefined;
}
