import { NO_ANSWER_MESSAGE, type ApiResult } from '../../api/core/ApiResult';

/** Returns the result of `work`, or rejects with `message` after the timeout. Doesn't stop `work` itself. */
export async function withTimeout<T>(timeoutMs: number, work: Promise<T>, message: string): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), timeoutMs);
  });
  try {
    return await Promise.race([work, timeout]);
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Returns a failure with an unknown outcome if no response arrives in time. Use it while the user is waiting: the
 * request's own timeout is much longer.
 */
export const callWithTimeout = <T>(timeoutMs: number, call: Promise<ApiResult<T>>): Promise<ApiResult<T>> =>
  withTimeout(timeoutMs, call, NO_ANSWER_MESSAGE).catch(() => ({
    success: false,
    message: NO_ANSWER_MESSAGE,
    outcomeUnknown: true,
  }));
