import { log } from '../../platform/log';
import { otherWindowsStore } from '../../platform/storage/otherWindows';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { notifyAuthSessionInvalidated } from './sessionInvalidation';
import { TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

/** The token by which the platform knows the session. Any answer may renew it, and the former one then ends. */

/** Renewals that have come and are being stored: whoever asks for the token waits for them. */
let storing: Promise<void> = Promise.resolve();
/** Tokens that the present session has had: of several calls that renew it at once, each left with an older one. */
let ownTokens = new Set<string>();
/** The answers that are on their way: each may renew the session. */
const awaited = new Set<Promise<unknown>>();

export async function presentToken(): Promise<string | null> {
  await storing;
  try {
    return (await secureStorage.getItem(TOKEN_KEY)) || null;
  } catch (error) {
    log.warn('获取 token 失败:', error);
    return null;
  }
}

export function awaitAnswer<T>(answer: Promise<T>): Promise<T> {
  awaited.add(answer);
  return answer.finally(() => awaited.delete(answer));
}

/** Takes up the new token that the answer to a call has brought. */
export function renewToken(token: string, sentToken: string | null): void {
  storing = storing.then(() => store(token, sentToken)).catch((error: unknown) => log.warn('保存 token 失败:', error));
}

async function store(token: string, sentToken: string | null): Promise<void> {
  const present = await secureStorage.getItem(TOKEN_KEY);
  if (present && !ownTokens.has(present)) ownTokens = new Set([present]);
  const isFromThisSession = present ? ownTokens.has(sentToken ?? '') : !sentToken;
  if (!isFromThisSession) return;
  ownTokens.add(token);
  await secureStorage.holdItem(TOKEN_KEY, token);
}

/** So long a refusal waits for the answer that renews the session, which may be the slower one. */
const RENEWAL_LIMIT_MS = 3_000;
/** That answer may come to another window of the browser, which is about to store its token. */
const ELSEWHERE_LIMIT_MS = 1_000;

/** Whether the session goes on with another token than this one, which the platform has refused. */
export async function isReplaced(token: string | null): Promise<boolean> {
  const isPresent = async () => token !== null && (await presentToken()) === token;
  if (await isPresent()) await answersOnTheirWay();
  if (await isPresent()) await otherWindowsStore([TOKEN_KEY], ELSEWHERE_LIMIT_MS);
  const present = await presentToken();
  return present !== null && present !== token;
}

function answersOnTheirWay(): Promise<void> {
  return new Promise((resolve) => {
    const limit = setTimeout(resolve, RENEWAL_LIMIT_MS);
    void Promise.allSettled(awaited).then(() => {
      clearTimeout(limit);
      resolve();
    });
  });
}

/** The platform has refused the session that a call left with. True when nobody is signed in any more. */
export async function endSession(sentToken: string | null): Promise<boolean> {
  try {
    const present = await presentToken();
    // A newer session is not the one that was rejected.
    if (present !== sentToken) return !present;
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
