import { SESSION_ENDED } from '../../platform/alerts/sessionEnded';
import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import type { ApiResult } from './ApiResult';
import { failureOf } from './failureOf';
import { fetchJson, type HttpRequest } from './fetchJson';
import { notifyAuthSessionInvalidated } from './sessionInvalidation';
import { TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';
import { holdBackForOthers, ownStep } from './shownPerson';

/** Sends a request in the name of the present session and yields the reply's body; rejects with a failure record. */
export type HttpClient = (
  path: string,
  options?: Omit<HttpRequest, 'token'> & { baseURL?: string; forAnybody?: boolean },
) => Promise<unknown>;

export const createHttpClient = (host: string): HttpClient => {
  const ask: HttpClient = async (path, { baseURL = host, forAnybody, ...options } = {}) => {
    // Only the session that a request left with may be renewed or ended by the reply.
    const sentToken = await storedToken();
    if (!forAnybody) await holdBackForOthers(options.method);
    const address = /^https?:/.test(path) ? path : baseURL + path;
    const reply = await fetchJson(address, { ...options, token: sentToken }).catch(() => undefined);
    if (reply?.status === 401) {
      const isOut = (await endSession(sentToken)) && sentToken;
      throw { ...failureOf(reply), ...(isOut && { message: SESSION_ENDED }), requiresLogin: true };
    }
    if (!reply?.ok) throw failureOf(reply);
    const { token } = (reply.body ?? {}) as Partial<ApiResult>;
    if (token) void storeToken(token, sentToken);
    return reply.body;
  };
  return (path, options) => (options?.forAnybody ? ask(path, options) : ownStep(() => ask(path, options)));
};

async function storedToken(): Promise<string | null> {
  try {
    return await secureStorage.getItem(TOKEN_KEY);
  } catch (error) {
    log.warn('获取 token 失败:', error);
    return null;
  }
}

/** Tokens that the present session has had: of several calls that renew it at once, each left with an older one. */
let ownTokens = new Set<string>();

async function storeToken(token: string, sentToken: string | null): Promise<void> {
  try {
    const present = await secureStorage.getItem(TOKEN_KEY);
    if (present && !ownTokens.has(present)) ownTokens = new Set([present]);
    const isFromThisSession = present ? ownTokens.has(sentToken ?? '') : !sentToken;
    if (!isFromThisSession) return;
    ownTokens.add(token);
    await secureStorage.holdItem(TOKEN_KEY, token);
  } catch (error) {
    log.warn('保存 token 失败:', error);
  }
}

/** True when nobody is signed in any more. */
async function endSession(sentToken: string | null): Promise<boolean> {
  try {
    const present = (await secureStorage.getItem(TOKEN_KEY)) || null;
    // A newer session is not the one that was rejected.
    if (present !== (sentToken || null)) return !present;
    await secureStorage.removeItem(TOKEN_KEY);
    await storage.removeItem(USER_INFO_KEY);
    log.info('Token 已过期，已清除本地存储');
    notifyAuthSessionInvalidated();
    return true;
  } catch (error) {
    log.warn('清除 token 失败:', error);
    return false;
  }
}
