import { createSameUserCheck } from '../../platform/alerts/dialogValidity';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import type { ApiResult } from './ApiResult';

/** The result of a request that isn't sent, because another user has signed in. */
export const NOT_SENT: ApiResult = { success: false, message: SESSION_ENDED_MESSAGE, requiresLogin: true };

/**
 * Runs one step of a longer task, such as the upload before a post. Fails if another user signs in in the meantime,
 * even if the step itself has succeeded: the next steps would be sent in the other user's name.
 */
export async function runForSameUser<T>(work: () => Promise<T>): Promise<T> {
  const isSameUser = createSameUserCheck();
  const running = work();
  // The first user can't be told the result now. If they repeat the action later, the app checks first whether it was
  // done.
  const mayBeDone = await running.then(
    () => true,
    (error?: Partial<ApiResult>) => error?.outcomeUnknown,
  );
  if (isSameUser()) return running;
  throw Object.assign(new Error(SESSION_ENDED_MESSAGE), NOT_SENT, { mayBeDone });
}
