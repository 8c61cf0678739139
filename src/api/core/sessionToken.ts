import { shortHash } from '../../platform/crypto/shortHash';
import { log } from '../../platform/log';
import { letOtherTabsWaitFor, waitForOtherTabs } from '../../platform/storage/otherTabs';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { notifyAuthSessionInvalidated, restoreRenewedSession } from './sessionInvalidation';
import { TOKEN_HISTORY_KEY, TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

/**
 * The server recognises the session by its token. Any response may contain a new token, and the old one then becomes
 * invalid.
 */

/** The last change to the stored session. Changes run one after another, and reading the token waits for them. */
let pendingChange: Promise<unknown> = Promise.resolve();
/** Responses that haven't arrived yet. Each of them may contain a new token. */
const pendingResponses = new Set<Promise<unknown>>();

export async function loadCurrentToken(): Promise<string | null> {
  await pendingChange;
  return loadStoredToken();
}

async function loadStoredToken(): Promise<string | null> {
  try {
    return (await secureStorage.getItem(TOKEN_KEY)) || null;
  } catch (error) {
    log.warn('获取 token 失败:', error);
    return null;
  }
}

/**
 * Registers a response that may contain a new token. If the server rejects another request in the meantime, that
 * request waits for this response, even in another browser tab.
 */
export function trackPossibleRenewal<T>(response: Promise<T>): Promise<T> {
  pendingResponses.add(response);
  letOtherTabsWaitFor(response.then(() => pendingChange));
  return response.finally(() => pendingResponses.delete(response));
}

/**
 * Runs `work` while nothing else changes the stored session. Otherwise, a token renewal could bring back a session that
 * has just ended.
 */
export function withSessionLock<T>(work: () => Promise<T>): Promise<T> {
  const change = pendingChange.then(work);
  pendingChange = change.catch((error: unknown) => log.warn('保存 token 失败:', error));
  return change;
}

/**
 * Stores the new token that a response contains. `sentToken` is the token of the request: if it belongs to another
 * session, the new token is ignored.
 */
export const saveRenewedToken = (token: string, sentToken: string | null): void =>
  void withSessionLock(() => saveToken(token, sentToken)).catch(() => {});

async function saveToken(token: string, sentToken: string | null): Promise<void> {
  const currentToken = await secureStorage.getItem(TOKEN_KEY);
  const isFirstToken = !currentToken && !sentToken;
  const history = currentToken ? await loadHistoryWith(currentToken) : isFirstToken ? [] : await loadTokenHistory();
  if (!isFirstToken && !history.includes(shortHash(sentToken ?? ''))) return;
  await storage.setItemWithFallback(
    TOKEN_HISTORY_KEY,
    [...history, shortHash(token)].slice(-MAX_TOKEN_HISTORY).join(' '),
  );
  // If the session was ended, its other data has been deleted and must be restored as well.
  if (currentToken || isFirstToken) await secureStorage.setItemWithFallback(TOKEN_KEY, token);
  else restoreRenewedSession(token, sentToken);
}

/**
 * The history must contain the tokens of all requests that are still running. There are always fewer than 60 such
 * requests.
 */
const MAX_TOKEN_HISTORY = 60;

/**
 * Returns hashes of the tokens that the session has had. Several requests may renew the token at once, so a response
 * may belong to a request with an older token.
 *
 * The hashes are stored next to the token, because another browser tab may have renewed it.
 */
async function loadHistoryWith(currentToken: string): Promise<string[]> {
  const history = await loadTokenHistory();
  return history.includes(shortHash(currentToken)) ? history : [shortHash(currentToken)];
}

/** If no token is stored, these hashes belong to a session that was rejected. Signing in or out deletes them. */
const loadTokenHistory = async () => (await storage.getItem(TOKEN_HISTORY_KEY))?.split(' ') ?? [];

/**
 * Returns whether the session has a new token after the server has rejected this one. If a renewal may be under way,
 * waits for it.
 */
export async function waitForNewToken(token: string | null): Promise<boolean> {
  if (token !== null && (await loadCurrentToken()) === token) await waitForRenewal(token);
  const currentToken = await loadCurrentToken();
  return currentToken !== null && currentToken !== token;
}

/**
 * How long a rejected request waits for a new token. This time is short, because the user has pressed something and is
 * waiting. After it, they must sign in again.
 */
const RENEWAL_TIMEOUT_MS = 7_000;

/**
 * Waits that are still running, by rejected token. Requests that are rejected with the same token share one wait: the
 * request that renews the token was sent before the first rejection, so a later rejection needn't wait longer.
 */
const pendingRenewals = new Map<string, Promise<void>>();

function waitForRenewal(token: string): Promise<void> {
  const renewal = pendingRenewals.get(token) ?? waitUntilRenewed(token).finally(() => pendingRenewals.delete(token));
  pendingRenewals.set(token, renewal);
  return renewal;
}

/**
 * Waits until a response has brought a new token. This response may also arrive in another browser tab. Gives up when
 * all requests that were running at the start have finished, or after `RENEWAL_TIMEOUT_MS`.
 */
async function waitUntilRenewed(token: string): Promise<void> {
  const responses = [...pendingResponses, waitForOtherTabs([TOKEN_KEY], RENEWAL_TIMEOUT_MS)];
  let timer: ReturnType<typeof setTimeout> | undefined;
  await new Promise<void>((resolve) => {
    timer = setTimeout(resolve, RENEWAL_TIMEOUT_MS);
    for (const response of responses) void response.then(async () => (await loadCurrentToken()) === token || resolve());
    void Promise.all(responses).then(() => resolve());
  });
  clearTimeout(timer);
}

/**
 * Ends the session that the server has rejected. Returns true if nobody is signed in any more. If a new token still
 * arrives, the session is restored.
 */
export const endRejectedSession = (sentToken: string | null): Promise<boolean> =>
  withSessionLock(() => removeRejectedSession(sentToken)).catch(() => false);

async function removeRejectedSession(sentToken: string | null): Promise<boolean> {
  const currentToken = await loadStoredToken();
  // Keep a newer session: the server has only rejected the one with `sentToken`.
  if (currentToken !== sentToken) return !currentToken;
  if (currentToken)
    await storage.setItemWithFallback(TOKEN_HISTORY_KEY, (await loadHistoryWith(currentToken)).join(' '));
  await secureStorage.removeItem(TOKEN_KEY);
  await storage.removeItem(USER_INFO_KEY);
  log.info('Token 已过期，已清除本地存储');
  notifyAuthSessionInvalidated();
  return true;
}
