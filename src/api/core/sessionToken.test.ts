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
    'keeps the latest token if two requests with the same token renew it',
    [
      ['first', 'old'],
      ['second', 'old'],
    ],
    'second',
  ],
  [
    'accepts a renewal for an earlier token of the same session',
    [
      ['first', 'old'],
      ['second', 'first'],
      ['third', 'old'],
    ],
    'third',
  ],
  [
    'ignores a renewal for the token of another session',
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

test('ignores a late renewal for the previous user after another user has signed in', async () => {
  await secureStorage.setItem(TOKEN_KEY, 'old');
  saveRenewedToken('first', 'old');
  await loadCurrentToken();
  await secureStorage.setItem(TOKEN_KEY, 'of another user');
  saveRenewedToken('second', 'first');
  expect(await loadCurrentToken()).toBe('of another user');
});

test('ignores a late renewal of a rejected session while another user signs in', async () => {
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
