/*
 * Tests how `completeSignIn` copes with session changes while the profile is still loading, using
 * a sandbox server that can delay or replace replies. One test signs out in the meantime, the
 * other has the server replace the token.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { TOKEN_KEY } from '../../api/core/sessionKeys';
import { secureStorage } from '../../platform/storage/secureStorage';
import { store } from '../../store/store';
import { logout, sessionState } from '../session/session';
import { completeSignIn } from './completeSignIn';

const sandbox = sandboxForEachTest();

test("a profile that arrives after sign-out doesn't sign the user in again", async () => {
  const { users, fakeReplies, requests } = sandbox.server;
  fakeReplies.add({ delayMs: 300 });
  const signIn = completeSignIn(users.createToken(users.findByPhone('13800000001')!), { success: true });
  // Waits until a request has reached the server, so that `logout` runs during the 300 ms delay
  // and not before loading has begun.
  while (requests.length === 0) await new Promise(setImmediate);
  await logout();
  await signIn;
  expect(sessionState()).toMatchObject({ isLoggedIn: false, userInfo: null });
  expect(store.getState().user.profile).toBeNull();
});

test('keeps the user signed in if the server sends a new token during the sign-in', async () => {
  const { users, fakeReplies } = sandbox.server;
  const user = users.findByPhone('13800000001')!;
  const former = users.createToken(user);
  const fresh = users.createToken(user);
  fakeReplies.add({ path: '/user/profile', body: { success: true, data: user.profile, token: fresh }, times: 1 });
  await completeSignIn(former, { success: true });
  // With the former token revoked, the last request can succeed only if the fresh token is in use.
  users.revokeToken(former);
  expect(sessionState().userInfo).toEqual({ uuid: user.profile.uuid, phone: '13800000001' });
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(fresh);
  expect((await apiService.getUserProfile()).success).toBe(true);
});
