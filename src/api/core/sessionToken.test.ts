import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { TOKEN_KEY } from './sessionKeys';
import type * as SessionToken from './sessionToken';

/** Simulates another browser tab, which shares nothing but the storage. */
function openTab(): typeof SessionToken {
  let opened: typeof SessionToken | undefined;
  jest.isolateModules(() => {
    jest.doMock('../../platform/storage/secureStorage', () => ({ secureStorage }));
    jest.doMock('../../platform/storage/storage', () => ({ storage }));
    opened = jest.requireActual<typeof SessionToken>('./sessionToken');
  });
  return opened!;
}

test.each([
  [
    'renewed from the same token as another window',
    [
      ['first', 'old'],
      ['second', 'old'],
    ],
    'second',
  ],
  [
    'renewed from what another window has brought',
    [
      ['first', 'old'],
      ['second', 'first'],
      ['third', 'old'],
    ],
    'third',
  ],
  [
    'renewed from a token that it never had',
    [
      ['first', 'old'],
      ['second', 'strange'],
    ],
    'first',
  ],
])('a session %s goes on with the right token', async (_how, renewals, present) => {
  await secureStorage.setItem(TOKEN_KEY, 'old');
  for (const [token, sent] of renewals) {
    const { saveRenewedToken, loadCurrentToken } = openTab();
    saveRenewedToken(token!, sent!);
    await loadCurrentToken();
  }
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(present);
});

test("what comes late for one person never takes the place of the next one's session", async () => {
  await secureStorage.setItem(TOKEN_KEY, 'old');
  const [one, other] = [openTab(), openTab()];
  one.saveRenewedToken('first', 'old');
  await one.loadCurrentToken();
  await secureStorage.setItem(TOKEN_KEY, 'of another person');
  other.saveRenewedToken('second', 'first');
  expect(await other.loadCurrentToken()).toBe('of another person');
});

test('a session that has ended while a call hangs is over within ten seconds of the first refusal', async () => {
  jest.useFakeTimers();
  await secureStorage.setItem(TOKEN_KEY, 'old');
  const { trackPossibleRenewal, waitForNewToken } = openTab();
  void trackPossibleRenewal(new Promise(() => {}));
  const first = waitForNewToken('old');
  await jest.advanceTimersByTimeAsync(5_000);
  const second = waitForNewToken('old');
  await jest.advanceTimersByTimeAsync(5_000);
  expect(await Promise.all([first, second])).toEqual([false, false]);
});
