import { log } from '../../platform/log';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { notifyAuthSessionInvalidated, restoreRenewedSession } from './sessionInvalidation';
import { TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';

/**
 * The server recognises the session by its token. Any response may contain a new token, and the old one then becomes
 * invalid.
 */

/** The last change to the stored session. Changes run one after another, and reading the token waits for them. */
let pendingChange: Promise<unknown> = Promise.resolve();
/** Responses that haven't arrived yet. Each of them may contain a new token. */
const pendingResponses = new Set<Promise<unknown>>();

export async function loadCurrentToken(): Promise<string | null> {
  const change = pendingChange;
  await change;
  const token = await loadStoredToken();
  // If another user has begun to sign in, this may already be their token, although the screens don't know them yet.
  return change === pendingChange ? token : loadCurrentToken();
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
 * request waits for this response.
 */
export function trackPossibleRenewal<T>(response: Promise<T>): Promise<T> {
  pendingResponses.add(response);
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
  if (currentToken) rememberToken(currentToken);
  if (isFirstToken) forgetSessionTokens();
  else if (!sessionTokens.includes(sentToken ?? '')) return;
  sessionTokens = [...sessionTokens, token].slice(-MAX_SESSION_TOKENS);
  // If the session was ended, its other data has been deleted and must be restored as well.
  if (currentToken || isFirstToken) await secureStorage.setItemWithFallback(TOKEN_KEY, token);
  else restoreRenewedSession(token, sentToken);
}

/** The list must contain the tokens of all requests that are still running. There are always fewer than 60 of them. */
const MAX_SESSION_TOKENS = 60;

/**
 * The tokens that the session has had since the app was started. Several requests may renew the token at once, so a
 * response may belong to a request with an older token.
 *
 * After the server has rejected the session, the list stays: a late response may still restore the session.
 */
let sessionTokens: string[] = [];

/** A token that isn't in the list belongs to a new session. */
function rememberToken(currentToken: string): void {
  if (!sessionTokens.includes(currentToken)) sessionTokens = [currentToken];
}

/** Call this when the user signs in or out: from then on, a late response can't restore the previous session. */
export const forgetSessionTokens = () => void (sessionTokens = []);

/** Returns whether the server has rejected the session, and nobody has signed in or out since. */
export const canRestoreSession = () => sessionTokens.length > 0;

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
 * Waits until a response has brought a new token. Gives up when all requests that were running at the start have
 * finished, or after `RENEWAL_TIMEOUT_MS`.
 */
async function waitUntilRenewed(token: string): Promise<void> {
  const responses = [...pendingResponses];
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

/**
 * Deletes a token of a session that the server has rejected. If the phone refuses, for example because it is full, an
 * empty token replaces this one until the app is closed.
 */
export const removeRejectedToken = (key: string): Promise<unknown> =>
  secureStorage.removeItem(key).catch(() => secureStorage.setItemWithFallback(key, ''));

async function removeRejectedSession(sentToken: string | null): Promise<boolean> {
  // If the phone can't read the token, this rejects: the server has rejected a request without a token, not the session.
  const currentToken = (await secureStorage.getItem(TOKEN_KEY)) || null;
  // Keep a newer session: the server has only rejected the one with `sentToken`.
  if (currentToken !== sentToken) return !currentToken;
  if (currentToken) rememberToken(currentToken);
  await removeRejectedToken(TOKEN_KEY);
  // A full phone may refuse this. Without the token, the user data does no harm.
  await storage.removeItem(USER_INFO_KEY).catch(() => {});
  log.info('Token 已过期，已清除本地存储');
  notifyAuthSessionInvalidated();
  return true;
}
