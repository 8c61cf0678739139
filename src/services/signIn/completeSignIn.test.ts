import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { TOKEN_KEY } from '../../api/core/sessionKeys';
import { secureStorage } from '../../platform/storage/secureStorage';
import { store } from '../../store/store';
import { logout, sessionState } from '../session/session';
import { completeSignIn } from './completeSignIn';

const sandbox = sandboxForEachTest();

test('a profile that comes after the user has signed out brings nobody back', async () => {
  const { people, faked, requests } = sandbox.platform;
  faked.add({ delayMs: 300 });
  const signIn = completeSignIn(people.signIn(people.withPhone('13800000001')!), { success: true });
  while (requests.length === 0) await new Promise(setImmediate);
  await logout();
  await signIn;
  expect(sessionState()).toMatchObject({ isLoggedIn: false, userInfo: null });
  expect(store.getState().user.profile).toBeNull();
});

test('a session that the platform renews at once stays renewed when its user becomes known', async () => {
  const { people, faked } = sandbox.platform;
  const person = people.withPhone('13800000001')!;
  const former = people.signIn(person);
  const fresh = people.signIn(person);
  faked.add({ path: '/user/profile', body: { success: true, data: person.profile, token: fresh }, times: 1 });
  await completeSignIn(former, { success: true });
  people.endSession(former);
  expect(sessionState().userInfo).toEqual({ uuid: person.profile.uuid, phone: '13800000001' });
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(fresh);
  expect((await apiService.getUserProfile()).success).toBe(true);
});
