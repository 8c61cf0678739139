import { shortHash } from '../../platform/crypto/shortHash';
import { log } from '../../platform/log';
import { letOthersWait, otherWindowsStore } from '../../platform/storage/otherWindows';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { notifyAuthSessionInvalidated } from './sessionInvalidation';
import { HAD_TOKENS_KEY, TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

/** The token by which the platform knows the session. Any answer may renew it, and the former one then ends. */

/** Renewals that have come and are being stored: whoever asks for the token waits for them. */
let storing: Promise<void> = Promise.resolve();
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

/** For a call whose answer may renew the session: one that is refused meanwhile waits for it, in any window. */
export function awaitAnswer<T>(answer: Promise<T>): Promise<T> {
  awaited.add(answer);
  letOthersWait(answer.then(() => storing));
  return answer.finally(() => awaited.delete(answer));
}

/** Takes up the new token that the answer to a call has brought. */
export function renewToken(token: string, sentToken: string | null): void {
  storing = storing.then(() => store(token, sentToken)).catch((error: unknown) => log.warn('保存 token 失败:', error));
}

async function store(token: string, sentToken: string | null): Promise<void> {
  const present = await secureStorage.getItem(TOKEN_KEY);
  const had = present ? await hadUpTo(present) : [];
  const isFromThisSession = present ? had.includes(shortHash(sentToken ?? '')) : !sentToken;
  if (!isFromThisSession) return;
  await storage.holdItem(HAD_TOKENS_KEY, [...had, shortHash(token)].slice(-MOST_HAD).join(' '));
  await secureStorage.holdItem(TOKEN_KEY, token);
}

/** More than leave at once. */
const MOST_HAD = 60;

/**
 * The tokens that the present session has had: of several calls that renew it at once, each left with an older one. They
 * lie beside the token, since another window of the browser may have renewed it.
 */
async function hadUpTo(present: string): Promise<string[]> {
  const had = (await storage.getItem(HAD_TOKENS_KEY))?.split(' ') ?? [];
  return had.includes(shortHash(present)) ? had : [shortHash(present)];
}

/** Whether the session goes on with another token than this one, which the platform has refused. */
export async function isReplaced(token: string | null): Promise<boolean> {
  if (token !== null && (await presentToken()) === token) await renewalOf(token);
  const present = await presentToken();
  return present !== null && present !== token;
}

/** People have pressed something, and see nothing of it yet: without an answer by then, they are asked to sign in. */
const RENEWAL_LIMIT_MS = 7_000;

/** Whatever renews a token left before its first refusal: those that are refused later wait no longer than that one. */
const renewals = new Map<string, Promise<void>>();

function renewalOf(token: string): Promise<void> {
  const renewal = renewals.get(token) ?? untilRenewed(token).finally(() => renewals.delete(token));
  renewals.set(token, renewal);
  return renewal;
}

/** The answer that renews it may be slower than the refusal, and another window's. */
async function untilRenewed(token: string): Promise<void> {
  const answers = [...awaited, otherWindowsStore([TOKEN_KEY], RENEWAL_LIMIT_MS)];
  let limit: ReturnType<typeof setTimeout> | undefined;
  await new Promise<void>((resolve) => {
    limit = setTimeout(resolve, RENEWAL_LIMIT_MS);
    for (const answer of answers) void answer.then(async () => (await presentToken()) === token || resolve());
    void Promise.all(answers).then(() => resolve());
  });
  clearTimeout(limit);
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
