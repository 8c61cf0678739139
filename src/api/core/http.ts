import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from './ApiResult';
import { failureOf } from './failureOf';
import { fetchJson, type HttpRequest } from './fetchJson';
import { awaitAnswer, endSession, isReplaced, presentToken, renewToken } from './sessionToken';
import { requireSameUser, runForSameUser, userSwitchCount } from './shownUser';

interface HttpOptions extends Omit<HttpRequest, 'token'> {
  baseURL?: string;
  forAnybody?: boolean;
  /** The host doesn't decide about the session: its answers neither renew nor end it. */
  leavesSession?: boolean;
}

/** Sends a request in the name of the present session and yields the reply's body; rejects with a failure record. */
export type HttpClient = (path: string, options?: HttpOptions) => Promise<unknown>;

export const createHttpClient = (host: string): HttpClient => {
  const ask: HttpClient = async (path, { baseURL = host, forAnybody, leavesSession, ...request } = {}) => {
    const address = /^https?:/.test(path) ? path : baseURL + path;
    const person = userSwitchCount();
    const send = async () => {
      // Only the session that a request left with may be renewed or ended by the reply.
      const token = await presentToken();
      if (!forAnybody) await requireSameUser(person, request.method);
      const answer = fetchJson(address, { ...request, token }).then(
        (reply) => {
          const { token: fresh } = (reply.body ?? {}) as Partial<ApiResult>;
          if (reply.ok && fresh && !leavesSession) renewToken(fresh, token);
          return reply;
        },
        () => undefined,
      );
      return { token, reply: await (leavesSession ? answer : awaitAnswer(answer)) };
    };

    let { token, reply } = await send();
    // The platform has refused it unread, and takes it with the session's new token. It may renew that one, too.
    while (reply?.status === 401 && (await isReplaced(token))) ({ token, reply } = await send());
    if (reply?.ok) return reply.body;
    if (reply?.status !== 401 || leavesSession) throw failureOf(reply);
    if (!(await endSession(token))) throw { ...failureOf(reply), message: REQUEST_FAILED_MESSAGE };
    throw { ...failureOf(reply), ...(token && { message: SESSION_ENDED_MESSAGE }), requiresLogin: true };
  };

  return (path, options) => (options?.forAnybody ? ask(path, options) : runForSameUser(() => ask(path, options)));
};
