import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import type { ApiResult } from './ApiResult';
import type { HttpRequest } from './fetchJson';

/** The session module provides these functions. */
interface UserVerifier {
  /**
   * Returns whether the stored session belongs to the user whose data the screens show. Another browser tab may have
   * signed in somebody else: the screens then switch to that user.
   */
  verifyShownUser: () => Promise<boolean>;
  /**
   * How often the app has switched to a different user since it started. If the same user signs in again, this doesn't
   * count.
   */
  userSwitchCount: () => number;
  /** Tells the user that their action was not sent. */
  showNotSent: () => void;
}

let verifier: UserVerifier | undefined;

/** Sets the functions with which requests check the user. Returns a function that removes them. */
export function setUserVerifier(next: UserVerifier): () => void {
  verifier = next;
  return () => {
    if (verifier === next) verifier = undefined;
  };
}

/**
 * Returns whether the stored session belongs to the user whose data the screens show. If not, the screens switch to the
 * other user and load their data. Before a change, use `verifyUserOrWarn`.
 */
export const verifyShownUser = async (): Promise<boolean> => !verifier || (await verifier.verifyShownUser());

/**
 * Returns false, and tells the user, if another browser tab has signed out or signed in somebody else. What one user
 * has entered must never be sent in another user's name.
 */
export async function verifyUserOrWarn(): Promise<boolean> {
  const isShownUser = await verifyShownUser();
  if (!isShownUser) verifier?.showNotSent();
  return isShownUser;
}

const NOT_SENT: ApiResult = { success: false, message: SESSION_ENDED_MESSAGE, requiresLogin: true };

/**
 * Returns how often the app has switched to a different user since it started. If this number changes during a task,
 * the task belongs to an earlier user.
 */
export const userSwitchCount = () => verifier?.userSwitchCount() ?? 0;

/**
 * Runs one step of a longer task, such as the upload before a post. Fails if another user signs in in the meantime,
 * even if the step itself has succeeded: the next steps would be sent in the other user's name.
 */
export async function runForSameUser<T>(work: () => Promise<T>): Promise<T> {
  const switchCountBefore = userSwitchCount();
  const running = work();
  // The first user can't be told the result now. If they repeat the action later, the app checks first whether it was
  // done.
  const mayBeDone = await running.then(
    () => true,
    (error?: Partial<ApiResult>) => error?.outcomeUnknown,
  );
  if (userSwitchCount() === switchCountBefore) return running;
  throw Object.assign(new Error(SESSION_ENDED_MESSAGE), NOT_SENT, { mayBeDone });
}

/**
 * Rejects if another user has signed in since `switchCountBefore` was read. Before a change, also checks whether
 * another browser tab has signed in somebody else.
 */
export async function requireSameUser(switchCountBefore: number, method: HttpRequest['method'] = 'GET'): Promise<void> {
  if ((method !== 'GET' && !(await verifyUserOrWarn())) || userSwitchCount() !== switchCountBefore) throw NOT_SENT;
}
