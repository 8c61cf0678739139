import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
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
