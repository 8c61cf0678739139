import { createSameUserCheck } from '../../platform/alerts/dialogValidity';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { REQUEST_FAILED_MESSAGE, type ApiResult } from './ApiResult';
import { failureOf } from './failureOf';
import { fetchJson, type HttpRequest } from './fetchJson';
import { NOT_SENT, runForSameUser } from './runForSameUser';
import {
  endRejectedSession,
  loadCurrentToken,
  saveRenewedToken,
  trackPossibleRenewal,
  waitForNewToken,
} from './sessionToken';

interface HttpOptions extends Omit<HttpRequest, 'token'> {
  baseURL?: string;
  /** Set this for servers that don't manage the session: their responses neither renew nor end it. */
  ignoresSessionChanges?: boolean;
}

/**
 * Sends a request with the current session token, and returns the body of the response. Rejects with a failed
 * `ApiResult`.
 */
export type HttpClient = (path: string, options?: HttpOptions) => Promise<unknown>;

export const createHttpClient = (host: string): HttpClient => {
  const sendRequest: HttpClient = async (path, { baseURL = host, ignoresSessionChanges, ...request } = {}) => {
    const url = /^https?:/.test(path) ? path : baseURL + path;
    const isSameUser = createSameUserCheck();
    const attempt = async () => {
      // Remember this token: the response may only renew or end the session that the request was sent with.
      const token = await loadCurrentToken();
      if (!isSameUser()) throw NOT_SENT;
      const awaited = fetchJson(url, { ...request, token }).then(
        (response) => {
          const { token: newToken } = (response.body ?? {}) as Partial<ApiResult>;
          if (response.ok && newToken && !ignoresSessionChanges) saveRenewedToken(newToken, token);
          return response;
        },
        () => undefined,
      );
      return { token, response: await (ignoresSessionChanges ? awaited : trackPossibleRenewal(awaited)) };
    };

    let { token, response } = await attempt();
    // The server has rejected an outdated token, and hasn't processed the request. Send the request again with the new
    // token. Repeat this if the new token becomes outdated, too.
    while (response?.status === 401 && (await waitForNewToken(token))) ({ token, response } = await attempt());
    if (response?.ok) return response.body;
    if (response?.status !== 401 || ignoresSessionChanges) throw failureOf(response);
    if (!(await endRejectedSession(token))) throw { ...failureOf(response), message: REQUEST_FAILED_MESSAGE };
    throw { ...failureOf(response), ...(token && { message: SESSION_ENDED_MESSAGE }), requiresLogin: true };
  };

  return (path, options) => runForSameUser(() => sendRequest(path, options));
};
