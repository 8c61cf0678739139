import type { ApiResult } from '../../api/core/ApiResult';
import { sessionState, subscribeToSession } from './session';

/** Asks the platform, and when the session has ended by then, once more after the same person has signed in again. */
export async function acrossSignIns<Answer extends ApiResult>(ask: () => Promise<Answer>): Promise<Answer> {
  const { personKey } = sessionState();
  for (;;) {
    const { token } = sessionState();
    const answer = await ask();
    if (!answer.requiresLogin || personKey === null) return answer;
    await newSession(token);
    if (sessionState().personKey !== personKey) return answer;
  }
}

/** The rejected one may still be ending. */
const newSession = (former: string | null) =>
  new Promise<void>((resolve) => {
    const look = () => {
      const { isLoggedIn, token } = sessionState();
      if (!isLoggedIn || token === former) return;
      stop();
      resolve();
    };
    const stop = subscribeToSession(look);
    look();
  });
