/*
 * Tests the WeChat registration, sign-in and mini program launch against a fake bridge. The fakes
 * keep the registered listeners in two arrays, so a test can play WeChat's response or the return
 * to the app by calling them. The registration is module state that lasts from one test to the
 * next, so the order of the first two tests matters.
 */
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { onForeground } from '../../platform/device/foreground';
import { getWechatBridge, type WeChatBridge, type WeChatResponse } from '../../platform/otherApps/wechat';
import { cancelWechatAuth, requestWechatAuthCode } from './requestWechatAuthCode';
import { ensureNativeWechatRegistered, ensureWechatReady, WeChatSdk } from './WeChatSdk';

jest.mock('../../platform/otherApps/wechat', () => ({ getWechatBridge: jest.fn() }));
jest.mock('../../platform/device/foreground', () => ({ onForeground: jest.fn() }));
jest.mock('../../config/settings', () => ({ WECHAT_APPID: ' wx123 ' }));

const answerWith: ((response: WeChatResponse) => void)[] = [];
const bridge = {
  registerApp: jest.fn(async () => {}),
  isWXInstalled: jest.fn(async (): Promise<boolean> => true),
  sendAuthRequest: jest.fn(async (_scope: string, _state: string) => {}),
  launchMiniProgram: jest.fn(async () => {}),
  addListener: (_event: string, listener: (response: WeChatResponse) => void) => {
    answerWith.push(listener);
    return { remove: () => void answerWith.splice(answerWith.indexOf(listener), 1) };
  },
} satisfies Partial<WeChatBridge>;
const returnToApp: (() => void)[] = [];

// Setting this after the imports is early enough, because `WeChatSdk` asks for the bridge at each
// call and not when it is loaded.
jest.mocked(getWechatBridge).mockReturnValue(bridge as Partial<WeChatBridge> as WeChatBridge);
jest.mocked(onForeground).mockImplementation((listener) => {
  returnToApp.push(listener);
  return () => void returnToApp.splice(returnToApp.indexOf(listener), 1);
});

/**
 * Loops over a copy, because a listener that accepts a response removes itself from the array, and
 * the loop would then skip the one after it.
 */
const answer = (response: WeChatResponse) => [...answerWith].forEach((listener) => listener(response));
const sentState = () => bridge.sendAuthRequest.mock.lastCall![1];

/** Starts a request, and waits until it has been sent to WeChat. */
const ask = async () => {
  const before = bridge.sendAuthRequest.mock.calls.length;
  const code = requestWechatAuthCode(createDialogOrigin());
  // Prevents an unhandled rejection: the tests check the error later.
  code.catch(() => {});
  // The request awaits the registration before it is sent, and adds its listeners just before
  // sending. Waiting on promises instead of a timer also works while the timers are faked.
  while (bridge.sendAuthRequest.mock.calls.length === before) await Promise.resolve();
  // The promise is wrapped in an object, because an async function that returned it directly would
  // make `await ask()` wait for WeChat's response.
  return { code };
};

afterEach(() => {
  jest.useRealTimers();
  // However a request ends, it must have removed both of its listeners.
  expect(answerWith).toEqual([]);
  expect(returnToApp).toEqual([]);
});

// Must run before any registration succeeds, because a successful one is kept and `registerApp`
// wouldn't be called again. The first call finds WeChat missing and returns false. The second gets
// the default answer, installed, and so passes the error on.
test("recognizes that WeChat isn't installed", async () => {
  const refusal = new Error("Call to function 'WeChat.registerApp' has been rejected.");
  bridge.registerApp.mockRejectedValueOnce(refusal).mockRejectedValueOnce(refusal);
  bridge.isWXInstalled.mockResolvedValueOnce(false);
  expect(await ensureWechatReady()).toBe(false);
  await expect(ensureWechatReady()).rejects.toBe(refusal);
  // The next test counts the calls from zero.
  bridge.registerApp.mockClear();
});

test('registers the app with WeChat only once', async () => {
  bridge.registerApp.mockRejectedValueOnce(new Error('no universal link'));
  await expect(ensureNativeWechatRegistered()).rejects.toThrow('no universal link');
  await Promise.all([ensureNativeWechatRegistered(), ensureNativeWechatRegistered()]);
  await ensureNativeWechatRegistered();
  // One failed call and one successful retry: the two simultaneous calls share a promise, and the
  // last one reuses it. The spaces around the configured id are gone.
  expect(bridge.registerApp.mock.calls).toEqual([['wx123'], ['wx123']]);
});

test('ignores a WeChat sign-in code that belongs to another request', async () => {
  const { code } = await ask();
  answer({ type: 'miniProgram', errCode: 0 });
  answer({ type: 'auth', errCode: 0, code: 'forged', state: 'another' });
  // Without a `state`, a refusal would count, but a code doesn't.
  answer({ type: 'auth', errCode: 0, code: 'forged' });
  answer({ type: 'auth', errCode: 0, code: 'mine', state: sentState() });
  expect(await code).toBe('mine');
  expect(sentState().length).toBeGreaterThan(16);
});

test('shows the reason when WeChat refuses the sign-in', async () => {
  const { code } = await ask();
  answer({ type: 'auth', errCode: -4, errStr: '用户拒绝授权' });
  await expect(code).rejects.toThrow('用户拒绝授权');
});

// The timers must be faked before the request starts its own. The limit is 3 seconds after the
// return: at 2 seconds the request still listens, at 4 it has failed.
test('cancels the WeChat sign-in if the user returns from WeChat without confirming it', async () => {
  jest.useFakeTimers();
  const { code } = await ask();
  returnToApp.forEach((listener) => listener());
  jest.advanceTimersByTime(2_000);
  expect(answerWith).toHaveLength(1);
  jest.advanceTimersByTime(2_000);
  await expect(code).rejects.toThrow('微信授权已取消');
});

test('a second WeChat sign-in cancels the first one without an error', async () => {
  const first = await ask();
  const second = await ask();
  expect(await first.code).toBeUndefined();
  // Ends the second request too, or its listeners would still be there in `afterEach`.
  cancelWechatAuth();
  expect(await second.code).toBeUndefined();
});

// A fractional type is cut off, so 2.7 becomes 2. NaN passes the check for a number and becomes 0
// only afterwards.
test.each([
  [{ userName: 'gh_1', path: 'pages/pay?share=1', miniProgramType: 2.7 }, ['gh_1', 'pages/pay?share=1', 2]],
  [{ miniProgramType: Number.NaN }, ['', '', 0]],
])('opens a WeChat mini program even if its name, path or type is missing or invalid: %j', async (launch, handed) => {
  await WeChatSdk.launchMiniProgram(launch);
  expect(bridge.launchMiniProgram).toHaveBeenLastCalledWith(...handed);
});
