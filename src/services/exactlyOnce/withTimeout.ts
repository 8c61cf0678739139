import { NO_ANSWER_MESSAGE, type ApiResult } from '../../api/core/ApiResult';

/** What `work` yields, or a failure with these words when that takes longer. */
export async function withTimeout<T>(limitMs: number, work: Promise<T>, message: string): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), limitMs);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}

/** For a question that people wait for: on a silent line it counts as unanswered long before the call itself gives up. */
export const callWithTimeout = <T>(limitMs: number, call: Promise<ApiResult<T>>): Promise<ApiResult<T>> =>
  withTimeout(limitMs, call, NO_ANSWER_MESSAGE).catch(() => ({
    success: false,
    message: NO_ANSWER_MESSAGE,
    outcomeUnknown: true,
  }));
