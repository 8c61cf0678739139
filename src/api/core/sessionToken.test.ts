import { secureStorage } from '../../platform/storage/secureStorage';
import { TOKEN_KEY } from './sessionKeys';
import {
  endRejectedSession,
  loadCurrentToken,
  saveRenewedToken,
  trackPossibleRenewal,
  waitForNewToken,
} from './sessionToken';

/** For each response that renews the token: the new token, and the token with which the request was sent. */
type Renewals = [newToken: string, sentToken: string][];

test.each<[string, Renewals, string]>([
  [
    'keeps the last session token if two responses contain a new one',
    [
      ['first', 'old'],
      ['second', 'old'],
    ],
    'second',
  ],
  [
    'accepts a new session token in the late response to a request with an older token',
    [
      ['first', 'old'],
      ['second', 'first'],
      ['third', 'old'],
    ],
    'third',
  ],
  [
    'ignores a new token that belongs to another session',
    [
      ['first', 'old'],
      ['second', 'unknown'],
    ],
    'first',
  ],
])('%s', async (_title, renewals, expectedToken) => {
  await secureStorage.setItem(TOKEN_KEY, 'old');
  for (const renewal of renewals) saveRenewedToken(...renewal);
  expect(await loadCurrentToken()).toBe(expectedToken);
});

test('ignores a new session token for the previous user after another user has signed in', async () => {
  await secureStorage.setItem(TOKEN_KEY, 'old');
  saveRenewedToken('first', 'old');
  await loadCurrentToken();
  await secureStorage.setItem(TOKEN_KEY, 'of another user');
  saveRenewedToken('second', 'first');
  expect(await loadCurrentToken()).toBe('of another user');
});

test('while another user signs in, ignores a new token for the previous, rejected session', async () => {
  await secureStorage.setItem(TOKEN_KEY, 'rejected');
  await endRejectedSession('rejected');
  // The response to the sign-in already contains the token of the new session.
  saveRenewedToken('of another user', null);
  saveRenewedToken('late', 'rejected');
  expect(await loadCurrentToken()).toBe('of another user');
});

test('waits at most ten seconds for a new token while a request hangs', async () => {
  jest.useFakeTimers();
  await secureStorage.setItem(TOKEN_KEY, 'old');
  void trackPossibleRenewal(new Promise(() => {}));
  const first = waitForNewToken('old');
  await jest.advanceTimersByTimeAsync(5_000);
  const second = waitForNewToken('old');
  await jest.advanceTimersByTimeAsync(5_000);
  expect(await Promise.all([first, second])).toEqual([false, false]);
});
