import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { TOKEN_KEY } from './sessionKeys';
import type * as SessionToken from './sessionToken';

/** The same storage, and nothing else in common with other windows. */
function openWindow(): typeof SessionToken {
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
    const { renewToken, presentToken } = openWindow();
    renewToken(token!, sent!);
    await presentToken();
  }
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(present);
});

test("what comes late for one person never takes the place of the next one's session", async () => {
  await secureStorage.setItem(TOKEN_KEY, 'old');
  const [one, other] = [openWindow(), openWindow()];
  one.renewToken('first', 'old');
  await one.presentToken();
  await secureStorage.setItem(TOKEN_KEY, 'of another person');
  other.renewToken('second', 'first');
  expect(await other.presentToken()).toBe('of another person');
});

test('a session that has ended while a call hangs is over within ten seconds of the first refusal', async () => {
  jest.useFakeTimers();
  await secureStorage.setItem(TOKEN_KEY, 'old');
  const { awaitAnswer, isReplaced } = openWindow();
  void awaitAnswer(new Promise(() => {}));
  const first = isReplaced('old');
  await jest.advanceTimersByTimeAsync(5_000);
  const second = isReplaced('old');
  await jest.advanceTimersByTimeAsync(5_000);
  expect(await Promise.all([first, second])).toEqual([false, false]);
});
