import { waitFor } from '@testing-library/react-native';

import { Chat } from '../../../sandbox/chat/Chat';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { IM_TOKEN_KEY, IM_UID_KEY, TOKEN_KEY } from '../../api/core/sessionKeys';
import { onForeground } from '../../platform/device/foreground';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { imService } from './IMService';
import { checkAndLoginIM, getLoginStatus, initIM, initSDKOnly, logoutIM } from './startUp';

jest.mock('../../platform/device/foreground', () => ({ onForeground: jest.fn() }));

const sandbox = sandboxForEachTest();
const lin = 'person-lin';

const signatureOf = (userID: string) => sandbox.server.getState(Chat).clients.issueSignature(userID);
const logins = () => sandbox.server.requests.filter(({ path }) => path === '/chat/login').length;

beforeEach(async () => {
  for (const key of [IM_TOKEN_KEY, '@buz:im_token', TOKEN_KEY]) await secureStorage.removeItem(key);
});

test('the SDK starts without anybody in chat; a login takes one round', async () => {
  expect(await initSDKOnly()).toBe(true);
  expect(getLoginStatus()).toBe(false);
  const userSig = signatureOf(lin);
  expect(await Promise.all([initIM({ userID: lin, userSig }), initIM({ userID: lin, userSig })])).toEqual([true, true]);
  expect(await checkAndLoginIM()).toBe(true);
  expect(logins()).toBe(1);
});

test('another user takes the place of the first', async () => {
  await initIM({ userID: lin, userSig: signatureOf(lin) });
  expect(await initIM({ userID: 'person-xu', userSig: signatureOf('person-xu') })).toBe(true);
  expect(imService.getCurrentUserID()).toBe('person-xu');
});

test('signing out while a login runs leaves nobody in chat', async () => {
  sandbox.server.fakeReplies.add({ path: '/chat/login', delayMs: 50 });
  const login = initIM({ userID: lin, userSig: signatureOf(lin) });
  await sandbox.server.waitForRequest('/chat/login');
  expect(await Promise.all([logoutIM(), login])).toEqual([true, true]);
  expect(getLoginStatus()).toBe(false);
});

test('a stored login that was being read at the sign-out lets nobody in', async () => {
  await storage.setItem(IM_UID_KEY, lin);
  await secureStorage.setItem(IM_TOKEN_KEY, signatureOf(lin));
  await Promise.all([checkAndLoginIM(), logoutIM()]);
  expect(getLoginStatus()).toBe(false);
});

test('a missing signature comes from the platform, for the signed-in user only', async () => {
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(sandbox.server.users.findByUuid(lin)!));
  expect(await initIM({ userID: 'person-xu' })).toBe(false);
  expect(await initIM({ userID: lin })).toBe(true);
});

test('stored credentials log in: the consumer’s, or else both of the merchant’s', async () => {
  expect(await checkAndLoginIM()).toBe(false);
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

test('a stored signature that has expired is replaced, once', async () => {
  const user = sandbox.server.users.findByPhone('13800000001')!;
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(user));
  await storage.setItem(IM_UID_KEY, lin);
  await secureStorage.setItem(IM_TOKEN_KEY, 'expired');
  expect(await checkAndLoginIM()).toBe(true);
  expect(logins()).toBe(2);
  expect(await secureStorage.getItem(IM_TOKEN_KEY)).not.toBe('expired');
});

test.each([
  ['on coming back', () => jest.mocked(onForeground).mock.calls.forEach(([comeBack]) => comeBack()), 1000],
  ['by staying', () => {}, 5000],
])('whoever could not get in for want of a network does so %s', async (_how, comeBack, timeout) => {
  await storage.setItem(IM_UID_KEY, lin);
  await secureStorage.setItem(IM_TOKEN_KEY, signatureOf(lin));
  // The app can load a new signature, but that wouldn't help: only the connection fails.
  await secureStorage.setItem(TOKEN_KEY, sandbox.server.users.createToken(sandbox.server.users.findByUuid(lin)!));
  sandbox.server.fakeReplies.add({ path: '/chat/login', lost: true, times: 2 });
  expect(await checkAndLoginIM()).toBe(false);
  expect(await checkAndLoginIM()).toBe(false);
  comeBack();
  await waitFor(() => expect(getLoginStatus()).toBe(true), { timeout });
});
