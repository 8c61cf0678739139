import type { ApiResult } from '../../api/core/ApiResult';
import { loadCurrentToken } from '../../api/core/sessionToken';
import { sessionState, subscribeToSession } from './session';

/**
 * Sends a request. If the session has ended, waits until the user signs in again, and repeats the request. Returns the
 * failure if somebody else signs in, or if nobody was signed in before.
 */
export async function retryAfterSignIn<Answer extends ApiResult>(send: () => Promise<Answer>): Promise<Answer> {
  const { userKey } = sessionState();
  for (;;) {
    const answer = await send();
    if (!answer.requiresLogin || userKey === null) return answer;
    await waitForSignIn();
    if (sessionState().userKey !== userKey) return answer;
  }
}

/**
 * Resolves when a new session exists. The old session may still be ending: its token is deleted before `isLoggedIn`
 * changes.
 */
const waitForSignIn = () =>
  new Promise<void>((resolve) => {
    const check = async () => {
      if (!sessionState().isLoggedIn || !(await loadCurrentToken())) return;
      stop();
      resolve();
    };
    const stop = subscribeToSession(() => void check());
    void check();
  });
