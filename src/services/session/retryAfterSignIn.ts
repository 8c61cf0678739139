import type { ApiResult } from '../../api/core/ApiResult';
import { presentToken } from '../../api/core/sessionToken';
import { sessionState, subscribeToSession } from './session';

/** Asks the platform, and when the session has ended by then, once more after the same person has signed in again. */
export async function retryAfterSignIn<Answer extends ApiResult>(ask: () => Promise<Answer>): Promise<Answer> {
  const { userKey } = sessionState();
  for (;;) {
    const answer = await ask();
    if (!answer.requiresLogin || userKey === null) return answer;
    await newSession();
    if (sessionState().userKey !== userKey) return answer;
  }
}

/** The former one may still be ending: its token is the first to go. */
const newSession = () =>
  new Promise<void>((resolve) => {
    const look = async () => {
      if (!sessionState().isLoggedIn || !(await presentToken())) return;
      stop();
      resolve();
    };
    const stop = subscribeToSession(() => void look());
    void look();
  });
