import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { waitForOtherTabs } from '../../platform/storage/otherTabs';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { apiService } from '../ApiService';
import { NO_ANSWER_MESSAGE } from './ApiResult';
import { pathSegment } from './path';
import { setAuthSessionInvalidationHandler } from './sessionInvalidation';
import { TOKEN_KEY, USER_INFO_KEY } from './sessionKeys';
import { setUserVerifier } from './shownUser';

jest.mock('../../platform/storage/otherTabs', () => ({
  onChangedInOtherTab: () => () => {},
  letOtherTabsWaitFor: () => {},
  waitForOtherTabs: jest.fn(async () => {}),
}));

const sandbox = sandboxForEachTest();
const sessionEnded = jest.fn();

const signIn = async () => {
  const token = sandbox.server.users.createToken(sandbox.server.users.findByPhone('13800000001')!);
  await secureStorage.setItem(TOKEN_KEY, token);
  await storage.setItem(USER_INFO_KEY, '{}');
  return token;
};

const answerOnce = (status: number, body: unknown, delayMs = 0) =>
  sandbox.server.fakeReplies.add({ path: '/user/profile', status, body, delayMs, times: 1 });

// The app reports the end of a session only once within a short time, so each test runs at a different time.
let clock = 0;
beforeEach(async () => {
  await secureStorage.removeItem(TOKEN_KEY);
  sessionEnded.mockClear();
  setAuthSessionInvalidationHandler(sessionEnded);
  clock += 100_000;
  jest.spyOn(Date, 'now').mockImplementation(() => clock);
});
afterEach(() => jest.restoreAllMocks());

test('a signed-in call carries the token and yields the body as it came', async () => {
  await signIn();
  expect(await apiService.getUserProfile()).toMatchObject({ success: true, data: { phone: '13800000001' } });
});

test.each([
  [
    'a refusal with a message',
    409,
    { success: false, message: '库存不足', data: { left: 0 } },
    { message: '库存不足', data: { left: 0 } },
  ],
  ['a refusal without one', 404, {}, { message: '请求失败（404），请稍后重试', notProcessed: true }],
  [
    'the refusal of a gateway',
    429,
    { message: 'Too Many Requests' },
    { message: '请求失败（429），请稍后重试', notProcessed: true },
  ],
  ['a limit in words', 429, { message: '请求过于频繁' }, { message: '请求过于频繁', notProcessed: true }],
  [
    'a platform that broke off with words for users',
    500,
    { msg: '支付密码错误' },
    { message: '支付密码错误', serverText: '支付密码错误', outcomeUnknown: true },
  ],
  ['a gateway with words for users', 504, { message: '网关超时' }, { message: '网关超时', outcomeUnknown: true }],
  [
    'the words of a gateway',
    502,
    { success: false, message: '502 网关超时' },
    { message: '服务器有点忙，请稍后再试', outcomeUnknown: true },
  ],
  ['a gateway that waited in vain', 408, {}, { message: '服务器有点忙，请稍后再试', outcomeUnknown: true }],
  ['a record of another kind', 200, { code: 0 }, { message: '网络请求失败，请稍后重试', outcomeUnknown: true }],
  ['an empty answer', 200, '', { message: '网络请求失败，请稍后重试', outcomeUnknown: true }],
  ['a page in place of an answer', 200, '<html></html>', { message: '网络请求失败，请稍后重试', outcomeUnknown: true }],
])('%s becomes a failure record', async (_, status, body, expected) => {
  answerOnce(status, body);
  const result = await apiService.getUserProfile();
  expect(result).toEqual({ success: false, ...expected });
});

test.each([
  ['24小时内登录次数过多', true],
  ['6位支付密码错误', true],
  ['“林记”已下架', true],
  ['500元以上需要短信验证', true],
  ['¥500以上需要短信验证', true],
  ['500 内部错误', false],
  ['（502）网关错误', false],
  ['SQL 语法错误', false],
])('people read "%s" of a platform that broke off: %s', async (message, isForPeople) => {
  answerOnce(500, { message });
  const told = isForPeople ? { message, serverText: message } : { message: '服务器有点忙，请稍后再试' };
  expect(await apiService.getUserProfile()).toEqual({ success: false, outcomeUnknown: true, ...told });
});

const GATEWAY = { code: 504, msg: 'gateway timeout', data: null };
const UNANSWERED = { success: false, message: '网络请求失败，请稍后重试', outcomeUnknown: true };

test.each([
  ['the words of a gateway', GATEWAY, UNANSWERED],
  ['a record without a word of success', { data: { id: 7 } }, UNANSWERED],
  ['an empty word of success', { success: null, data: { id: 7 } }, UNANSWERED],
  ['an empty record', {}, UNANSWERED],
  ['a yes', { success: true }, { success: true }],
  ['a yes with words', { success: true, message: '请完成支付' }, { success: true, message: '请完成支付' }],
  ['a yes in the words of programs', { success: true, message: 'ok', data: 7 }, { success: true, data: 7 }],
  ['a no', { success: false, message: '余额不足' }, { success: false, message: '余额不足' }],
])('%s tells whoever has changed something what became of it, or nothing', async (_, body, expected) => {
  sandbox.server.fakeReplies.add({ method: 'DELETE', body });
  expect(await apiService.deleteFavorite(7)).toEqual(expected);
});

test('lists come without a word of success, also where they are asked for with a POST', async () => {
  const list = { data: { list: [{ nickname: '林晓雨' }] } };
  sandbox.server.fakeReplies.add({ body: list });
  expect(await apiService.getUserProfile()).toEqual(list);
  expect(await apiService.getUsersBatchInfo(['person-lin'])).toEqual(list);
});

test('no answer is told apart from a refusal', async () => {
  sandbox.server.fakeReplies.add({ silent: true });
  const result = await apiService.request('/user/profile', { method: 'GET', timeout: 50 });
  expect(result).toEqual({ success: false, message: NO_ANSWER_MESSAGE, outcomeUnknown: true });
});

test('only a token at the top of a reply replaces the stored one', async () => {
  const token = await signIn();
  answerOnce(200, { success: true, data: { token: 'inner' } });
  await apiService.getUserProfile();
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(token);

  answerOnce(200, { success: true, token: 'fresh' });
  await apiService.getUserProfile();
  await new Promise(setImmediate);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('fresh');
});

test('of two calls that renew the token at once, the later renewal stays', async () => {
  await signIn();
  answerOnce(200, { success: true, token: 'first' });
  answerOnce(200, { success: true, token: 'second' }, 30);
  await Promise.all([apiService.getUserProfile(), apiService.getUserProfile()]);
  await new Promise(setImmediate);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('second');
});

test('a reply that arrives after sign-out does not bring the session back', async () => {
  await signIn();
  answerOnce(200, { success: true, token: 'fresh' }, 30);
  const call = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  await secureStorage.removeItem(TOKEN_KEY);
  await call;
  await new Promise(setImmediate);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBeNull();
});

test('a call that leaves while the app starts is nobody else’s once the session is known', async () => {
  answerOnce(200, { success: true }, 30);
  const call = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  const stop = setUserVerifier({ verifyShownUser: async () => true, userSwitchCount: () => 0, showNotSent: () => {} });
  expect((await call).success).toBe(true);
  stop();
});

test('a rejected session is ended once, however many calls fail with it', async () => {
  await signIn();
  sandbox.server.fakeReplies.add({ status: 401 });
  const results = await Promise.all([apiService.getUserProfile(), apiService.getConsumerAccount()]);
  expect(results).toEqual([
    expect.objectContaining({ success: false, requiresLogin: true, message: SESSION_ENDED_MESSAGE }),
    expect.objectContaining({ success: false, requiresLogin: true }),
  ]);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBeNull();
  expect(await storage.getItem(USER_INFO_KEY)).toBeNull();
  expect(sessionEnded).toHaveBeenCalledTimes(1);

  clock += 1_700;
  await signIn();
  await apiService.getUserProfile();
  expect(sessionEnded).toHaveBeenCalledTimes(2);
});

/** Replaces the session's token on the server, and returns the new one. */
const renewSession = (former: string) => {
  const { users } = sandbox.server;
  users.revokeToken(former);
  return users.createToken(users.findByPhone('13800000001')!);
};

const changes = () => sandbox.server.requests.filter(({ method }) => method === 'PUT').map(({ status }) => status);

test('what leaves with a token that has just been replaced is done once, as soon as the new one has come', async () => {
  const fresh = renewSession(await signIn());
  answerOnce(200, { success: true, token: fresh }, 60);
  const slower = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: true });
  await slower;
  expect(changes()).toEqual([401, 200]);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(fresh);
  expect(sessionEnded).not.toHaveBeenCalled();
});

test('a call that is refused goes on with the new token, whatever else is still on its way', async () => {
  const fresh = renewSession(await signIn());
  let answer = () => {};
  sandbox.server.fakeReplies.add({
    path: '/user/consumer-account',
    after: new Promise((resolve) => (answer = resolve)),
  });
  const slowest = apiService.getConsumerAccount();
  await sandbox.server.waitForRequest('/user/consumer-account');
  answerOnce(200, { success: true, token: fresh }, 60);
  void apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: true });
  answer();
  await slowest;
});

test('a session that another window renews twice in quick succession ends in neither', async () => {
  const first = renewSession(await signIn());
  const second = renewSession(first);
  for (const token of [first, second]) {
    jest.mocked(waitForOtherTabs).mockImplementationOnce(() => secureStorage.setItem(TOKEN_KEY, token));
  }
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: true });
  expect(changes()).toEqual([401, 401, 200]);
  expect(sessionEnded).not.toHaveBeenCalled();
});

test('a refusal that comes late leaves the newer session alone, and is asked again in its name', async () => {
  const former = await signIn();
  answerOnce(401, {}, 30);
  const call = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  const fresh = renewSession(former);
  await secureStorage.setItem(TOKEN_KEY, fresh);
  expect(await call).toMatchObject({ success: true, data: { phone: '13800000001' } });
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(fresh);
  expect(sessionEnded).not.toHaveBeenCalled();
});

test('a token that is refused, too, is not tried again', async () => {
  await signIn();
  answerOnce(401, {}, 30);
  const call = apiService.getUserProfile();
  await sandbox.server.waitForRequest('/user/profile');
  await secureStorage.setItem(TOKEN_KEY, 'ended');
  expect(await call).toMatchObject({ success: false, requiresLogin: true });
  expect(sandbox.server.requests).toHaveLength(2);
  expect(sessionEnded).toHaveBeenCalledTimes(1);
});

test.each(['', '.', '..'])('a path argument "%s" is refused before anything is sent', async (id) => {
  const result = await apiService.request(`/user/history/${pathSegment(id)}`, { method: 'DELETE' });
  expect(result.success).toBe(false);
  expect(sandbox.server.requests).toEqual([]);
});

test('a path argument stays one segment', () => {
  expect(pathSegment('a/b?c=1')).toBe('a%2Fb%3Fc%3D1');
  expect(pathSegment('order-42')).toBe('order-42');
});

test('a request id names its purpose and stays short', () => {
  expect(apiService.generateRequestId('offline_coupon')).toMatch(/^offline_coupon_[0-9a-z]+_[0-9a-z]{1,8}$/);
  expect(apiService.generateRequestId('x'.repeat(90))).toHaveLength(64);
});
