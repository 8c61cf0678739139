/*
 * Runs the chat service against a fake SDK to check its start, login, logout and forced logout.
 * Each test sets the responses of the fake, calls the service and then counts or orders the
 * recorded SDK calls. The order matters: a login succeeds only after a successful `init`.
 */
import { createFakeChatSdk } from '../../../tests/fakeChatSdk';
import { storage } from '../../platform/storage/storage';
import { IMService } from './IMService';

const start = { sdkAppID: 1 };

beforeEach(() => storage.clear());

// A missing code counts as success, and 6017 as already running, even without a description. Other
// codes are judged by the description, where "not initialized" and "uninitialized" must not match
// merely because they contain "initialized".
test.each([
  [{ code: 0 }, true],
  [{}, true],
  [{ code: 6017, desc: '' }, true],
  [{ code: 1, desc: 'SDK Already inited' }, true],
  [{ code: 1, desc: 'sdk has been initialized' }, true],
  [{ code: 1, desc: '已初始化' }, true],
  [{ code: 1, desc: 'sdk not initialized' }, false],
  [{ code: 1, desc: 'uninitialized' }, false],
  [undefined, false],
])('recognises from the response whether the chat SDK has started: %j → %s', async (response, started) => {
  const { sdk, getCalls } = createFakeChatSdk({ initSDK: response });
  const chat = new IMService(sdk);
  expect(await Promise.all([chat.init(start), chat.init(start)])).toEqual([started, started]);
  expect(await chat.init(start)).toBe(started);
  // The two parallel calls share one start. After a success the third call returns at once; after
  // a failure it starts the SDK again, which makes two calls.
  expect(getCalls('initSDK')).toHaveLength(started ? 1 : 2);
  expect(await chat.login('me', 'sig')).toBe(started);
});

test('registers the message listener again if the first attempt has failed', async () => {
  const { sdk, results, getCalls } = createFakeChatSdk({
    initSDK: { code: 6017 },
    // Code 6017 postpones the listeners to the first login, where this error hits the
    // registration.
    addAdvancedMsgListener: () => {
      throw new Error('no manager yet');
    },
  });
  const chat = new IMService(sdk);
  await chat.init(start);
  expect(getCalls('addAdvancedMsgListener')).toHaveLength(0);
  await chat.login('me', 'sig');
  delete results.addAdvancedMsgListener;
  for (const user of ['me', 'you']) {
    await chat.logout();
    await chat.login(user, 'sig');
  }
  // One call failed and the next login repeated it; the third login adds none. The conversation
  // listener instead follows the session: three logins, two logouts.
  expect(getCalls('addAdvancedMsgListener')).toHaveLength(2);
  expect(getCalls('addConversationListener')).toHaveLength(3);
  expect(getCalls('removeConversationListener')).toHaveLength(2);
});

test('logs the user out of chat even if the chat login is still running', async () => {
  const { sdk, results, calls } = createFakeChatSdk();
  const chat = new IMService(sdk);
  expect(await chat.login('me', 'sig')).toBe(false);
  await chat.init(start);
  // The logout waits for the running login and then undoes it, so no login may be among the last
  // SDK calls.
  expect(await Promise.all([chat.login('me', 'sig'), chat.logout()])).toEqual([true, true]);
  expect(calls.slice(-2).map(({ name }) => name)).not.toContain('login');
  expect(chat.getLoginStatus()).toBe(false);

  await chat.login('me', 'sig');
  // If the SDK refuses the logout, the user must stay logged in.
  results.logout = { code: 1 };
  expect(await chat.logout()).toBe(false);
  expect(chat.getCurrentUserID()).toBe('me');
});

test('calls all listeners in order when the server ends the chat login', async () => {
  const { sdk, listeners, getCalls } = createFakeChatSdk();
  const chat = new IMService(sdk);
  await chat.init(start);
  await chat.login('me', 'sig');
  const order: string[] = [];
  // The SDK callback returns nothing to await, so the last listener signals the end.
  const done = new Promise<void>((resolve) => {
    chat.addOnKickedOrExpiredListener(async () => {
      // Gives way once, so the second listener would come first if nobody waited for this one. The
      // error then shows that a failing listener doesn't stop the others.
      await Promise.resolve();
      order.push('first');
      throw new Error('broken');
    });
    chat.addOnKickedOrExpiredListener(() => {
      order.push(`second, logged in: ${chat.getLoginStatus()}`);
      resolve();
    });
  });
  listeners.sdk.onKickedOffline?.();
  await done;
  expect(order).toEqual(['first', 'second, logged in: false']);
  // The session has already ended, so logging out succeeds without asking the SDK.
  expect(await chat.logout()).toBe(true);
  expect(getCalls('logout')).toHaveLength(0);
});

test.each([
  [30_539, true],
  [30_515, false],
])('recognises from the error code whether a friend request has arrived: %s → %s', async (code, added) => {
  // The call throws in both cases, so only the code can make the difference.
  const { sdk } = createFakeChatSdk({
    addFriend: () => {
      throw Object.assign(new Error('refused'), { code });
    },
  });
  const chat = new IMService(sdk);
  await chat.init(start);
  await chat.login('me', 'sig');
  expect(await chat.addFriend({ to: 'you' })).toBe(added);
});
