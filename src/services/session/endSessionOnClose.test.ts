/*
 * Closes and reopens the app after `endSessionOnClose`, and checks that the next start finds
 * nobody signed in. Two maps act as the phone's storage and outlive each start, while `startApp`
 * loads the modules afresh, so nothing held in memory carries over.
 */
import type * as request from '../../api/core/http';
import type * as tokens from '../../api/core/sessionToken';
import type * as session from './session';

jest.mock('../../platform/log', () => ({ log: { info: () => {}, warn: () => {} } }));

/** What the phone has stored. It survives a restart of the app. */
const texts = new Map<string, string>();
const secrets = new Map<string, string>();
let run = 0;
let refusesToDeleteSecrets = false;

function createStorage(items: Map<string, string>) {
  // Ties the storage to the start that created it. Once `run` has moved on, its calls never
  // settle, so code of the closed app can't change what the next start reads.
  const ownRun = run;
  const access = async <T>(work: () => T): Promise<T> => {
    await Promise.resolve();
    return ownRun === run ? work() : new Promise(() => {});
  };
  return {
    getItem: (key: string) => access(() => items.get(key) ?? null),
    setItem: (key: string, value: string) => access(() => void items.set(key, value)),
    removeItem: (key: string) =>
      access(() => {
        // Only deletions from `secrets` fail. Writes to both maps and deletions from `texts` still
        // work.
        if (items === secrets && refusesToDeleteSecrets) throw new Error('The phone is full.');
        items.delete(key);
      }),
  };
}

async function startApp() {
  // Must come before `createStorage`, which remembers the number.
  run += 1;
  jest.resetModules();
  const [plain, secure] = [createStorage(texts), createStorage(secrets)];
  // `doMock` isn't hoisted, so it can use the storages made above, but it must run before the
  // modules are required.
  jest.doMock('@react-native-async-storage/async-storage', () => ({ __esModule: true, default: plain }));
  jest.doMock('expo-secure-store', () => ({
    getItemAsync: secure.getItem,
    setItemAsync: secure.setItem,
    deleteItemAsync: secure.removeItem,
  }));
  const app = {
    ...(require('./session') as typeof session),
    ...(require('../../api/core/http') as typeof request),
    ...(require('../../api/core/sessionToken') as typeof tokens),
  };
  await app.checkAuth();
  return app;
}

beforeEach(() => {
  texts.clear();
  texts.set('@life:deviceId', 'phone');
  secrets.clear();
  refusesToDeleteSecrets = false;
  // Every response offers a new token, which differs from the "lin 1" of the sign-in.
  globalThis.fetch = async () => new Response('{"success":true,"token":"lin 2"}');
});

/** Lin asks to delete the account. While the message is still open, a response renews the token. Then the app closes. */
async function deleteAccountAndCloseApp() {
  const app = await startApp();
  await app.login('lin 1', { phone: 'lin' }, { im_uid: 'lin', im_token: 'lin' });
  await app.endSessionOnClose();
  await app.createHttpClient('http://server')('/');
  // Waits until the new token is stored.
  await app.loadCurrentToken();
}

test('is signed out after the next start, although a late response has renewed the token', async () => {
  await deleteAccountAndCloseApp();
  const app = await startApp();
  expect(app.sessionState().isLoggedIn).toBe(false);
});

test('is signed out after the next start, although the phone refused to delete the tokens', async () => {
  const app = await startApp();
  await app.login('lin 1', { phone: 'lin' }, { im_uid: 'lin', im_token: 'lin' });
  refusesToDeleteSecrets = true;
  await app.endSessionOnClose();
  // The running app still shows the user as signed in; only the next start treats the session as
  // ended.
  expect(app.sessionState().isLoggedIn).toBe(true);
  expect((await startApp()).sessionState().isLoggedIn).toBe(false);
});
