import { shortHash } from '../../platform/crypto/shortHash';
import { log } from '../../platform/log';
import { letOthersWait, otherWindowsStore } from '../../platform/storage/otherWindows';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { notifyAuthSessionInvalidated, takeSessionBack } from './sessionInvalidation';
import { HAD_TOKENS_KEY, TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

/** The token by which the platform knows the session. Any answer may renew it, and the former one then ends. */

/** What is being stored of the session, one change after the other: whoever asks for the token waits for it. */
let storing: Promise<unknown> = Promise.resolve();
/** The answers that are on their way: each may renew the session. */
const awaited = new Set<Promise<unknown>>();

export async function presentToken(): Promise<string | null> {
  await storing;
  return storedToken();
}

async function storedToken(): Promise<string | null> {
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

/** Lets nothing else change the stored session while `work` does: a renewal under way would outlive its end. */
export function changeStoredSession<T>(work: () => Promise<T>): Promise<T> {
  const change = storing.then(work);
  storing = change.catch((error: unknown) => log.warn('保存 token 失败:', error));
  return change;
}

/** Takes up the new token that the answer to a call has brought. */
export const renewToken = (token: string, sentToken: string | null): void =>
  void changeStoredSession(() => store(token, sentToken)).catch(() => {});

async function store(token: string, sentToken: string | null): Promise<void> {
  const present = await secureStorage.getItem(TOKEN_KEY);
  const isSignIn = !present && !sentToken;
  const had = present ? await hadUpTo(present) : isSignIn ? [] : await storedHad();
  if (!isSignIn && !had.includes(shortHash(sentToken ?? ''))) return;
  await storage.holdItem(HAD_TOKENS_KEY, [...had, shortHash(token)].slice(-MOST_HAD).join(' '));
  // Where it was given up, all else that belongs to it has gone, too.
  if (present || isSignIn) await secureStorage.holdItem(TOKEN_KEY, token);
  else takeSessionBack(token, sentToken);
}

/** More than leave at once. */
const MOST_HAD = 60;

/**
 * The tokens that the present session has had: of several calls that renew it at once, each left with an older one. They
 * lie beside the token, since another window of the browser may have renewed it.
 */
async function hadUpTo(present: string): Promise<string[]> {
  const had = await storedHad();
  return had.includes(shortHash(present)) ? had : [shortHash(present)];
}

/** Without a token, they are those of a session that was given up. Whoever signs in or out leaves none. */
const storedHad = async () => (await storage.getItem(HAD_TOKENS_KEY))?.split(' ') ?? [];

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

/**
 * The platform has refused the session that a call left with. True when nobody is signed in any more. A renewal that still
 * comes brings the session back.
 */
export const endSession = (sentToken: string | null): Promise<boolean> =>
  changeStoredSession(() => giveUp(sentToken)).catch(() => false);

async function giveUp(sentToken: string | null): Promise<boolean> {
  const present = await storedToken();
  // A newer session is not the one that was rejected.
  if (present !== sentToken) return !present;
  if (present) await storage.holdItem(HAD_TOKENS_KEY, (await hadUpTo(present)).join(' '));
  await secureStorage.removeItem(TOKEN_KEY);
  await storage.removeItem(USER_INFO_KEY);
  log.info('Token 已过期，已清除本地存储');
  notifyAuthSessionInvalidated();
  return true;
}
