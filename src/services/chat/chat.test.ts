import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getLoginStatus, initIM, initSDKOnly, logoutIM } from './startUp';

const sandbox = sandboxForEachTest();

afterEach(() => logoutIM());

test('logs in and out', async () => {
  expect(await initSDKOnly()).toBe(true);
  const userSig = sandbox.platform.chat.clients.issueSignature('person-lin');
  expect(await initIM({ userID: 'person-lin', userSig })).toBe(true);
  expect(getLoginStatus()).toBe(true);
  expect(await logoutIM()).toBe(true);
  expect(getLoginStatus()).toBe(false);
});
