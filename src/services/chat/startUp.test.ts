/*
 * Runs the chat login functions against the sandbox server and checks their results, the login
 * status and the current user. Credentials reach the code in two ways: a test passes them straight
 * to `initIM`, or stores them first and lets `checkAndLoginIM` read them. All logins and logouts
 * go through one queue, so calls started together still run in the order in which they were made.
 */
import { waitFor } from '@testing-library/react-native';

import { Chat } from '../../../sandbox/chat/Chat';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { IM_TOKEN_KEY, IM_UID_KEY, TOKEN_KEY } from '../../api/core/sessionKeys';
import { onForeground } from '../../platform/device/foreground';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { imService } from './IMService';
import { checkAndLoginIM, getLoginStatus, initIM, initSDKOnly, logoutIM } from './startUp';

// The mock records the callback that a login attempt registers, so that a test can call it as if
// the user had returned to the app.
jest.mock('../../platform/device/foreground', () => ({ onForeground: jest.fn() }));

const sandbox = sandboxForEachTest();
const lin = 'person-lin';

const signatureOf = (userID: string) => sandbox.server.getState(Chat).clients.issueSignature(userID);
const logins = () => sandbox.server.requests.filter(({ path }) => path === '/chat/login').length;

beforeEach(async () => {
  // A signature or session left in secure storage would give `checkAndLoginIM` a login that the
  // test hasn't set up.
  for (const key of [IM_TOKEN_KEY, '@buz:im_token', TOKEN_KEY]) await secureStorage.removeItem(key);
});

test('sends one login request if the app logs into chat several times at once', async () => {
  expect(await initSDKOnly()).toBe(true);
  expect(getLoginStatus()).toBe(false);
  const userSig = signatureOf(lin);
  // The second call runs after the first, finds this user already logged in and returns true
  // without a request.
  expect(await Promise.all([initIM({ userID: lin, userSig }), initIM({ userID: lin, userSig })])).toEqual([true, true]);
  expect(await checkAndLoginIM()).toBe(true);
  expect(logins()).toBe(1);
});

test('logs out the previous user when another one logs into chat', async () => {
  await initIM({ userID: lin, userSig: signatureOf(lin) });
  expect(await initIM({ userID: 'person-xu', userSig: signatureOf('person-xu') })).toBe(true);
  expect(imService.getCurrentUserID()).toBe('person-xu');
});

test('doesn’t leave the user logged into chat if they sign out of the app during the chat login', async () => {
  sandbox.server.fakeReplies.add({ path: '/chat/login', delayMs: 50 });
  const login = initIM({ userID: lin, userSig: signatureOf(lin) });
  // Without this wait, the logout could be called before the login request is on its way.
  await sandbox.server.waitForRequest('/chat/login');
  expect(await Promise.all([logoutIM(), login])).toEqual([true, true]);
  expect(getLoginStatus()).toBe(false);
});

test('doesn’t log the user into chat if they sign out of the app right after opening it', async () => {
  await storage.setItem(IM_UID_KEY, lin);
  await secureStorage.setItem(IM_TOKEN_KEY, signatureOf(lin));
  // The logout is queued behind the login, so it has the last word.
  await Promise.all([checkAndLoginIM(), logoutIM()]);
  expect(getLoginStatus()).toBe(false);
});

test('loads a missing chat signature only for the signed-in user', async () => {
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(sandbox.server.users.findByUuid(lin)!));
  expect(await initIM({ userID: 'person-xu' })).toBe(false);
  expect(await initIM({ userID: lin })).toBe(true);
});

test('logs into chat as the merchant only if no consumer is signed in', async () => {
  expect(await checkAndLoginIM()).toBe(false);
  // This ID has neither a signature nor a session, so it doesn't count as a login and the
  // merchant's pair is used.
  await storage.setItem(IM_UID_KEY, lin);
  await storage.setItem('@buz:im_uid', 'person-xu');
  await secureStorage.setItem('@buz:im_token', signatureOf('person-xu'));
  expect(await checkAndLoginIM()).toBe(true);
  expect(imService.getCurrentUserID()).toBe('person-xu');

  // As soon as a consumer has signed in, their credentials replace the merchant's.
  await secureStorage.setItem(IM_TOKEN_KEY, signatureOf(lin));
  await checkAndLoginIM();
  expect(imService.getCurrentUserID()).toBe(lin);
});

test('replaces an expired chat signature', async () => {
  const user = sandbox.server.users.findByPhone('13800000001')!;
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(user));
  await storage.setItem(IM_UID_KEY, lin);
  await secureStorage.setItem(IM_TOKEN_KEY, 'expired');
  expect(await checkAndLoginIM()).toBe(true);
  // The server refuses the first request, then the second one carries the newly loaded signature.
  expect(logins()).toBe(2);
  expect(await secureStorage.getItem(IM_TOKEN_KEY)).not.toBe('expired');
});

// The first failure sets a pause of 1000 ms, the second replaces it with 2000 ms. A timeout of
// 1000 ms therefore shows that the return to the app caused the login, while 5000 ms leaves time
// for the timer.
test.each([
  [
    'when the user returns to the app',
    () => jest.mocked(onForeground).mock.calls.forEach(([comeBack]) => comeBack()),
    1000,
  ],
  ['by itself after a pause', () => {}, 5000],
])('repeats a chat login that failed without a network %s', async (_how, comeBack, timeout) => {
  await storage.setItem(IM_UID_KEY, lin);
  await secureStorage.setItem(IM_TOKEN_KEY, signatureOf(lin));
  // The app can load a new signature, but that wouldn't help: only the connection fails.
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(sandbox.server.users.findByUuid(lin)!));
  // Each attempt uses up one lost reply, because a lost connection isn't a refusal and leads to no
  // second request with a new signature.
  sandbox.server.fakeReplies.add({ path: '/chat/login', lost: true, times: 2 });
  expect(await checkAndLoginIM()).toBe(false);
  expect(await checkAndLoginIM()).toBe(false);
  comeBack();
  await waitFor(() => expect(getLoginStatus()).toBe(true), { timeout });
});
